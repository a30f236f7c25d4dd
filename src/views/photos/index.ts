export { PhotoSlot } from './PhotoSlot';
export { type UploadedDocumentPhoto, uploadDocumentPhoto } from './uploadDocumentPhoto';
