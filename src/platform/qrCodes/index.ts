export { type Area, pixelsOf } from './pixelsOf';
export { loadQrReader, readQrCode } from './readQrCode';
export { readQrFromPhoto } from './readQrFromPhoto';
