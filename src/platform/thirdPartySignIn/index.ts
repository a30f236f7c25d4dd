export { openThirdPartySignIn, returnUrlInBrowser } from './openThirdPartySignIn';
export { GoogleSignInError, signInWithGoogle } from './signInWithGoogle';
