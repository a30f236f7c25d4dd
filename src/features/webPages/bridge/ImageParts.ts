import { integer, oneOf, record, text } from '@/lib/read';

const readPart = record({ type: oneOf('imageBase64'), index: integer, total: integer, data: text });

/** Far more than any poster needs. */
const LONGEST = 40 * 1024 * 1024;

/** An image comes in numbered pieces, all of them from one document. */
export class ImageParts {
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

  /** Answers the piece's number, and the whole with the last one; null for a piece out of turn. */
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

/** Fails when it is no image. */
export async function imageOf(base64: string): Promise<Blob> {
  const [start = '', type = 'png'] = /data:image\/([^;]+);base64,/.exec(base64) ?? [];
  const answer = await fetch(`data:image/${type};base64,${base64.replace(start, '')}`);
  return answer.blob();
}
