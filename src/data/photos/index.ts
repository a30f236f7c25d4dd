export { type AttachedPhoto, attachPhoto } from './attachPhoto';
export { choosePhoto, photoUnlessUserChanged } from './choosePhoto';
export { photoToUpload } from './photoToUpload';
export type { PhotoLimits } from './sanitizePhoto';
