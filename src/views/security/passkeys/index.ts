export { askForPasskey, signInWithPasskey } from './askForPasskey';
export { PasskeyHint, PasskeyPicture } from './PasskeyParts';
export { createPasskeyCredential, verifyWithPasskey } from './passkeys';
export { hasPasskey, SIGNED_IN_USER } from './requests';
export { useCanUsePasskeys } from './useCanUsePasskeys';
