// On a phone all code ships with the app.
export {};
