export { pickPhoto, takePhoto } from './pickPhoto';
export { capturePoster, savePoster } from './savePoster';
export { type ShareOutcome, shareImage } from './shareImage';
export { storePhoto } from './storePhoto';
