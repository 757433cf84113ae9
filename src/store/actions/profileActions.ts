// Everything that starts from the member's own profile.
export * from './profileAccountActions';
export * from './profileCareerActions';
export * from './profileListActions';
export * from './profilePaymentActions';
