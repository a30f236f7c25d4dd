export * from './containers';
export * from './lenient';
export { parseJson } from './parseJson';
export { ReadError, type Reader } from './Reader';
export * from './scalars';
