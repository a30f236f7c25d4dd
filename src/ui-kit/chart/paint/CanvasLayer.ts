import type { Size } from '../units';
import { Pen } from './Pen';

/** A canvas in front of the previous ones. */
export class CanvasLayer {
  pen: Pen;
  readonly canvas = document.createElement('canvas');

  constructor(private readonly host: HTMLElement) {
    this.canvas.className = 'absolute inset-0 tabular-nums';
    host.append(this.canvas);
    this.pen = this.newPen(1);
  }

  /**
   * Resizes the canvas to whole physical pixels. Otherwise the browser would stretch and blur it.
   */
  fit({ height, width }: Size, ratio: number) {
    const { canvas } = this;
    const [columns, rows] = [Math.ceil(width * ratio), Math.ceil(height * ratio)];
    if (canvas.width === columns && canvas.height === rows && this.pen.ratio === ratio) return;
    canvas.width = columns;
    canvas.height = rows;
    canvas.style.width = `${columns / ratio}px`;
    canvas.style.height = `${rows / ratio}px`;
    this.pen = this.newPen(ratio);
  }

  /** Called after fonts have been loaded, because texts then have a different width. */
  forgetFonts() {
    this.pen = this.newPen(this.pen.ratio);
  }

  get isHidden(): boolean {
    return this.canvas.hidden === true;
  }

  /** Also clears a hidden layer, because `chartToDataUrl` copies all layers into its picture. */
  setHidden(hidden: boolean) {
    if (hidden === this.isHidden) return;
    if (hidden) this.pen.clear();
    this.canvas.hidden = hidden;
  }

  remove() {
    this.canvas.remove();
  }

  private newPen(ratio: number): Pen {
    const ctx = this.canvas.getContext('2d');
    if (!ctx) throw new Error('The browser provides no canvas context');
    ctx.setTransform(ratio, 0, 0, ratio, 0, 0);
    return new Pen(ctx, ratio, getComputedStyle(this.host).fontFamily);
  }
}
