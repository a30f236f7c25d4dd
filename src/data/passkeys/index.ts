export { addPasskey } from './addPasskey';
export { askForPasskey } from './askForPasskey';
export { PasskeyHint } from './PasskeyHint';
export { PasskeyPicture } from './PasskeyPicture';
export { provePasskey } from './provePasskey';
export { signInWithPasskey } from './signInWithPasskey';
