export { pickPhoto, takePhoto } from './pickPhoto';
export { capturePoster, savePoster } from './savePoster';
export { shareImage } from './shareImage';
export { storePhoto } from './storePhoto';
