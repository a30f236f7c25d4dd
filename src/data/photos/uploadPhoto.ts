import { type Reader, record, text } from '@/lib/read';
import { post } from '@/net/http';

export interface UploadedPhoto {
  /** The name by which a form refers to it. */
  readonly name: string;
  /** Where it can be seen, for the forms that name that. */
  readonly address: string;
}

/** Without both the photo is lost, whatever else the answer says. */
const namePart: Reader<string> = (value) => text(value || null);
const readAnswer = record({ filenameStr: namePart, base_image_url: namePart });

const readUpload: Reader<UploadedPhoto> = (value) => {
  const { filenameStr: name, base_image_url: base } = readAnswer(value);
  return { name, address: `${base.replace(/\/+$/, '')}/${name.replace(/^\/+/, '')}` };
};

/** To the place for what users show to the exchange. */
export function uploadPhoto(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post('/spot/api/common/upload_img', { body, read: readUpload });
}
