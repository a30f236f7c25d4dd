export { pickPhoto, takePhoto } from './pickPhoto';
export { capturePoster, savePoster } from './savePoster';
export { saveToGallery } from './saveToGallery';
export { shareImage } from './shareImage';
