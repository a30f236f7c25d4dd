export { PhotoSlot } from './PhotoSlot';
export { type SentPhoto, takePhotoFor } from './takePhotoFor';
