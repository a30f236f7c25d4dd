export { askForPasskey, signInWithPasskey } from './askForPasskey';
export { PasskeyHint, PasskeyPicture } from './PasskeyParts';
export { addPasskey, provePasskey } from './passkeys';
export { hasPasskey } from './requests';
