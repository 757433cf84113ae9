// All actions about the member's own profile.
export * from './profileAccountActions';
export * from './profileCareerActions';
export * from './profileListActions';
export * from './profilePaymentActions';
