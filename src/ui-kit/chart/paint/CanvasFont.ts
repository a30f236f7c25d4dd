const NUMBER = /^[\d.,:%KMBT+-]*$/;
const MAX_CACHED_TEXTS = 1000;
/** A number that was painted this many times is assumed not to change any more. */
const STABLE_AFTER = 4;

interface CachedText {
  readonly width: number;
  readonly isNumber: boolean;
  timesWritten: number;
}

/**
 * Font of a canvas, with one size and weight. Paints new numbers digit by digit: painting a new
 * text as a whole takes the browser ten times as long, because it has to shape the text first.
 * Texts that it has already painted are the fastest.
 */
export class CanvasFont {
  private readonly texts = new Map<string, CachedText>();

  constructor(
    private readonly ctx: CanvasRenderingContext2D,
    readonly css: string,
  ) {}

  measure(text: string): number {
    return this.lookUp(text).width;
  }

  /** `y` is the baseline of the text. */
  write(text: string, x: number, y: number) {
    const cached = this.lookUp(text);
    cached.timesWritten += 1;
    if (!cached.isNumber || text.length === 1 || cached.timesWritten > STABLE_AFTER) {
      this.ctx.fillText(text, x, y);
      return;
    }
    let left = x;
    for (const character of text) {
      this.ctx.fillText(character, left, y);
      left += this.measure(character);
    }
  }

  private lookUp(text: string): CachedText {
    const cached = this.texts.get(text);
    if (cached) return cached;
    const isNumber = NUMBER.test(text);
    const width = isNumber && text.length > 1 ? this.widthOfDigits(text) : this.widthOf(text);
    if (this.texts.size > MAX_CACHED_TEXTS) this.texts.clear();
    const entry = { width, isNumber, timesWritten: 0 };
    this.texts.set(text, entry);
    return entry;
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
