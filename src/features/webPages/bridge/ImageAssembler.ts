import { integer, oneOf, record, text } from '@/lib/read';

const readPart = record({ type: oneOf('imageBase64'), index: integer, total: integer, data: text });

/** Maximum length of the base64 text, in characters. Far more than any poster needs. */
const MAX_LENGTH = 40 * 1024 * 1024;

/**
 * Assembles an image that a web page sends in numbered parts. All parts must come from the same
 * document.
 */
export class ImageAssembler {
  private text = '';
  private nextIndex = 0;
  private total = 0;
  private document = 0;

  clear() {
    this.text = '';
    this.nextIndex = 0;
    this.total = 0;
    this.document = 0;
  }

  /**
   * Adds the next part. `document` is the number of the document that has sent it. Returns its
   * index, and with the last part the whole text. Returns null if the part is out of order or the
   * image is too large.
   */
  addPart(document: number, part: unknown): { index: number; whole: string | null } | null {
    const { index, total, data } = readPart(part);
    if (index < 0 || index >= total) return null;
    if (index === 0) {
      this.clear();
      this.document = document;
      this.total = total;
    }
    const isNext = document === this.document && total === this.total && index === this.nextIndex;
    if (!isNext || this.text.length + data.length > MAX_LENGTH) return null;
    this.text += data;
    this.nextIndex += 1;
    if (this.nextIndex < total) return { index, whole: null };
    const whole = this.text;
    this.clear();
    return { index, whole };
  }
}

/**
 * Decodes base64 text, with or without the prefix of a data URL. Rejects if the text isn't valid
 * base64.
 */
export async function decodeBase64Image(base64: string): Promise<Blob> {
  const [prefix = '', type = 'png'] = /data:image\/([^;]+);base64,/.exec(base64) ?? [];
  const response = await fetch(`data:image/${type};base64,${base64.replace(prefix, '')}`);
  return response.blob();
}
