export { openSignInPage, returnAddressInBrowser } from './openSignInPage';
export { GoogleSignInError, signInWithGoogle } from './signInWithGoogle';
