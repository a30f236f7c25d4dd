export { GoogleSignInError } from './GoogleSignInError';
export { openSignInPage, returnAddressInBrowser } from './openSignInPage';
export { signInWithGoogle } from './signInWithGoogle';
