const NUMBER = /^[\d.,:%KMBT+-]*$/;
const DIGITS = '0123456789';

/**
 * One size and weight of text on a canvas. The digits of a number are set one by one, all equally
 * wide: it stands still while it changes, and the browser needn't shape a new text each time.
 */
export class Font {
  private readonly widths = new Map<string, number>();
  private readonly digit: number;

  constructor(
    private readonly ctx: CanvasRenderingContext2D,
    readonly css: string,
  ) {
    ctx.font = css;
    this.digit = Math.max(...[...DIGITS].map((digit) => this.widthOf(digit)));
  }

  measure(text: string): number {
    if (!NUMBER.test(text)) return this.widthOf(text);
    let width = 0;
    for (const character of text) width += this.roomFor(character);
    return width;
  }

  /** `y` is the line that the letters stand on. */
  write(text: string, x: number, y: number) {
    if (!NUMBER.test(text)) {
      this.ctx.fillText(text, x, y);
      return;
    }
    let left = x;
    for (const character of text) {
      const room = this.roomFor(character);
      this.ctx.fillText(character, left + (room - this.widthOf(character)) / 2, y);
      left += room;
    }
  }

  private roomFor(character: string): number {
    return DIGITS.includes(character) ? this.digit : this.widthOf(character);
  }

  private widthOf(text: string): number {
    const known = this.widths.get(text);
    if (known !== undefined) return known;
    const { width } = this.ctx.measureText(text);
    if (this.widths.size > 500) this.widths.clear();
    this.widths.set(text, width);
    return width;
  }
}
