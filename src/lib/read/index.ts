export * from './containers';
export { parseJson } from './parseJson';
export { ReadError, type Reader } from './Reader';
export * from './scalars';
