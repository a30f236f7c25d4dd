export { choosePhoto, photoOfSameUser } from './choosePhoto';
export { photoToUpload } from './photoToUpload';
export type { PhotoLimits } from './redrawPhoto';
