export { type Area, pixelsOf } from './pixelsOf';
export { loadCodeReader, readCode } from './readCode';
export { readCodeInPhoto } from './readCodeInPhoto';
