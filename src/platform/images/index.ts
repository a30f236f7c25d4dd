export { pickPhoto } from './pickPhoto';
export { capturePoster, savePoster } from './savePoster';
export { saveToGallery } from './saveToGallery';
export { type ShareOutcome, shareImage } from './shareImage';
