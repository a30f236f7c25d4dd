import { type Reader, record, text } from '@/lib/read';
import { post } from '@/net/http';

export interface UploadedPhoto {
  /** Name by which forms refer to the photo. */
  readonly name: string;
  /** URL of the photo, for forms that need it. */
  readonly url: string;
}

/** Rejects an empty text: forms can't refer to a photo without its name and URL. */
const requiredText: Reader<string> = (value) => text(value || null);
const readResponse = record({ filenameStr: requiredText, base_image_url: requiredText });

const readUpload: Reader<UploadedPhoto> = (value) => {
  const { filenameStr: name, base_image_url: base } = readResponse(value);
  return { name, url: `${base.replace(/\/+$/, '')}/${name.replace(/^\/+/, '')}` };
};

/** Uploads an attachment. Photos of identity documents have an endpoint of their own. */
export function uploadPhoto(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post('/spot/api/common/upload_img', { body, read: readUpload });
}
