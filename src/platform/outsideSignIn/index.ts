export { openThirdPartySignIn, returnAddressInBrowser } from './openThirdPartySignIn';
export { GoogleSignInError, signInWithGoogle } from './signInWithGoogle';
