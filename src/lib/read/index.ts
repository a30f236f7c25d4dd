export * from './containers';
export { isRecord } from './isRecord';
export * from './lenient';
export { parseJson } from './parseJson';
export { ReadError, type Reader } from './Reader';
export * from './scalars';
