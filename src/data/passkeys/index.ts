export { addPasskey } from './addPasskey';
export { askForPasskey } from './askForPasskey';
export { provePasskey } from './provePasskey';
export { signInWithPasskey } from './signInWithPasskey';
