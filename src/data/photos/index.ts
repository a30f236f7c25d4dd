export { type AttachedPhoto, attachPhoto } from './attachPhoto';
export { choosePhoto, photoOfSameUser } from './choosePhoto';
export { photoToUpload } from './photoToUpload';
export type { PhotoLimits } from './redrawPhoto';
