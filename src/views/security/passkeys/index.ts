export { askForPasskey, signInWithPasskey } from './askForPasskey';
export { PasskeyHint, PasskeyPicture } from './PasskeyParts';
export { createPasskeyCredential, verifyWithPasskey } from './passkeys';
export { hasPasskey } from './requests';
export { useCanUsePasskeys } from './useCanUsePasskeys';
