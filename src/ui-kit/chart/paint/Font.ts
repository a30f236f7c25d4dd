const NUMBER = /^[\d.,:%KMBT+-]*$/;
const REMEMBERED = 1000;
/** From then on a number counts as one that stays. */
const FAMILIAR = 4;

interface KnownText {
  readonly width: number;
  readonly isNumber: boolean;
  timesWritten: number;
}

/**
 * One size and weight of text on a canvas. The browser shapes each new text, which takes ten times
 * as long as setting its digits one by one; a text that it knows is the quickest.
 */
export class Font {
  private readonly texts = new Map<string, KnownText>();

  constructor(
    private readonly ctx: CanvasRenderingContext2D,
    readonly css: string,
  ) {}

  measure(text: string): number {
    return this.know(text).width;
  }

  /** `y` is the line that the letters stand on. */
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
