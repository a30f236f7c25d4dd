const NUMBER = /^[\d.,:%KMBT+-]*$/;
const REMEMBERED = 500;
/** From then on a number counts as one that stays. */
const FAMILIAR = 4;

/**
 * One size and weight of text on a canvas. The browser shapes each new text, which takes ten times
 * as long as setting its digits one by one; a text that it knows is the quickest.
 */
export class Font {
  private readonly widths = new Map<string, number>();
  private readonly timesWritten = new Map<string, number>();

  constructor(
    private readonly ctx: CanvasRenderingContext2D,
    readonly css: string,
  ) {}

  measure(text: string): number {
    if (!NUMBER.test(text)) return this.widthOf(text);
    let width = 0;
    for (const character of text) width += this.widthOf(character);
    return width;
  }

  /** `y` is the line that the letters stand on. */
  write(text: string, x: number, y: number) {
    if (!NUMBER.test(text) || this.isFamiliar(text)) {
      this.ctx.fillText(text, x, y);
      return;
    }
    let left = x;
    for (const character of text) {
      this.ctx.fillText(character, left, y);
      left += this.widthOf(character);
    }
  }

  private isFamiliar(text: string): boolean {
    const times = (this.timesWritten.get(text) ?? 0) + 1;
    if (this.timesWritten.size > REMEMBERED) this.timesWritten.clear();
    this.timesWritten.set(text, times);
    return times > FAMILIAR;
  }

  private widthOf(text: string): number {
    const known = this.widths.get(text);
    if (known !== undefined) return known;
    const { width } = this.ctx.measureText(text);
    if (this.widths.size > REMEMBERED) this.widths.clear();
    this.widths.set(text, width);
    return width;
  }
}
