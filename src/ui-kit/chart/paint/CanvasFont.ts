const NUMBER = /^[\d.,:%KMBT+-]*$/;
const REMEMBERED = 1000;
/** A number that was painted this many times is assumed not to change any more. */
const FAMILIAR = 4;

interface KnownText {
  readonly width: number;
  readonly isNumber: boolean;
  timesWritten: number;
}

/**
 * Font of a canvas, with one size and weight. Painting a new text takes the browser ten times as
 * long as painting its digits one by one, because it has to shape the text first. Known texts are
 * the fastest.
 */
export class CanvasFont {
  private readonly texts = new Map<string, KnownText>();

  constructor(
    private readonly ctx: CanvasRenderingContext2D,
    readonly css: string,
  ) {}

  measure(text: string): number {
    return this.know(text).width;
  }

  /** `y` is the baseline of the text. */
  write(text: string, x: number, y: number) {
    const known = this.know(text);
    known.timesWritten += 1;
    if (!known.isNumber || text.length === 1 || known.timesWritten > FAMILIAR) {
      this.ctx.fillText(text, x, y);
      return;
    }
    let left = x;
    for (const character of text) {
      this.ctx.fillText(character, left, y);
      left += this.measure(character);
    }
  }

  private know(text: string): KnownText {
    const known = this.texts.get(text);
    if (known) return known;
    const isNumber = NUMBER.test(text);
    const width = isNumber && text.length > 1 ? this.widthOfDigits(text) : this.widthOf(text);
    if (this.texts.size > REMEMBERED) this.texts.clear();
    const learnt = { width, isNumber, timesWritten: 0 };
    this.texts.set(text, learnt);
    return learnt;
  }

  private widthOfDigits(text: string): number {
    let width = 0;
    for (const digit of text) width += this.measure(digit);
    return width;
  }

  private widthOf(text: string): number {
    return this.ctx.measureText(text).width;
  }
}
