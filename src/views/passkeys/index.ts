export { addPasskey } from './addPasskey';
export { approveScannedOperation, declineScannedOperation } from './answerScannedOperation';
export { askForPasskey } from './askForPasskey';
export { PasskeyHint } from './PasskeyHint';
export { PasskeyPicture } from './PasskeyPicture';
export { provePasskey } from './provePasskey';
export { hasPasskey } from './requests';
export { signInWithPasskey } from './signInWithPasskey';
