export * from './containers';
export { compareIds, keyInList, requiredId, toNumericId } from './ids';
export { isRecord } from './isRecord';
export * from './lenient';
export { parseJson } from './parseJson';
export { ReadError, type Reader } from './Reader';
export * from './scalars';
