// Does nothing, because on a phone all code is part of the app.
export {};
