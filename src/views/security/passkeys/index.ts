export { askForPasskey, signInWithPasskey } from './askForPasskey';
export { PasskeyHint, PasskeyPicture } from './PasskeyParts';
export { makePasskey, provePasskey } from './passkeys';
export { hasPasskey } from './requests';
export { useCanUsePasskeys } from './useCanUsePasskeys';
