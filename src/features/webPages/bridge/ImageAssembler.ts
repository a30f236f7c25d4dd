import { integer, oneOf, record, text } from '@/lib/read';

const readPart = record({ type: oneOf('imageBase64'), index: integer, total: integer, data: text });

/** Maximum length of the base64 text, in characters. Far more than any poster needs. */
const LONGEST = 40 * 1024 * 1024;

/**
 * Assembles an image that a web page sends in numbered parts. All parts must come from the same
 * document.
 */
export class ImageAssembler {
  private text = '';
  private next = 0;
  private total = 0;
  private owner = 0;

  empty() {
    this.text = '';
    this.next = 0;
    this.total = 0;
    this.owner = 0;
  }

  /**
   * Adds the next part. Returns its index, and with the last part the whole text. Returns null if
   * the part is out of order or the image is too large.
   */
  take(document: number, part: unknown): { index: number; whole: string | null } | null {
    const { index, total, data } = readPart(part);
    if (index < 0 || index >= total) return null;
    if (index === 0) {
      this.empty();
      this.owner = document;
      this.total = total;
    }
    const isNext = document === this.owner && total === this.total && index === this.next;
    if (!isNext || this.text.length + data.length > LONGEST) return null;
    this.text += data;
    this.next += 1;
    if (this.next < total) return { index, whole: null };
    const whole = this.text;
    this.empty();
    return { index, whole };
  }
}

/**
 * Decodes base64 text, with or without the prefix of a data URL. Rejects if the text isn't valid
 * base64.
 */
export async function decodeBase64Image(base64: string): Promise<Blob> {
  const [start = '', type = 'png'] = /data:image\/([^;]+);base64,/.exec(base64) ?? [];
  const answer = await fetch(`data:image/${type};base64,${base64.replace(start, '')}`);
  return answer.blob();
}
