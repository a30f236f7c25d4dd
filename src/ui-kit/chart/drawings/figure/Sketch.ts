import { type Colour, withAlpha } from '../../config/colour';
import type { DrawConfig } from '../../config/drawConfig';
import type { Point, Px } from '../../units';
import type { ChartSpace } from '../ChartSpace';
import type { Drawing } from '../types';
import { type LabelLook, SMALL_TEXT } from './labels';
import { arrowHead, corners, type Trace } from './traces';

export interface LineLook {
  readonly colour: Colour;
  readonly width: Px;
  readonly dashes?: readonly Px[];
}

export interface Shape {
  readonly trace: Trace;
  readonly line?: LineLook;
  readonly fill?: Colour;
  /** A touch inside counts too. */
  readonly isBody?: boolean;
}

export interface Label extends LabelLook {
  readonly lines: readonly string[];
  readonly at: Point;
  /** The part of the label that stands there: 0 is its left or its top, 1 its right or its bottom. */
  readonly hold: Point;
}

export interface DrawnIcon {
  /** Of 24 by 24. */
  readonly outline: string;
  /** Its middle. */
  readonly at: Point;
  readonly size: Px;
  readonly colour: Colour;
}

const DASHES = [4, 3];
/** Out of 255: white can't be read on it. */
const BRIGHT = 160;

/** What one drawing looks like at the moment: its tool fills it in. */
export class Sketch {
  readonly shapes: Shape[] = [];
  readonly labels: Label[] = [];
  readonly icons: DrawnIcon[] = [];
  /** How far the candles have moved since, and it with them. */
  shift: Px = 0;

  constructor(
    readonly drawing: Drawing,
    readonly space: ChartSpace,
    readonly isSelected = false,
  ) {}

  get colour(): Colour {
    return this.drawing.style.colour;
  }

  /** For words that stand on it. */
  get onColour(): Colour {
    const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) =>
      Number.parseInt(this.colour.slice(at, at + 2), 16),
    );
    return 0.3 * red + 0.59 * green + 0.11 * blue > BRIGHT ? '#000000ff' : '#ffffffff';
  }

  get params(): DrawConfig['drawParams'] {
    return this.space.scene.config.draw.drawParams;
  }

  get textColour(): Colour {
    return this.space.scene.config.setting.textColor;
  }

  line(points: readonly Point[], look?: Partial<LineLook>) {
    this.stroke(corners(points), look);
  }

  dashed(points: readonly Point[], look?: Partial<LineLook>) {
    this.line(points, { width: 1, dashes: DASHES, ...look });
  }

  /** No longer at its tip than the line itself. */
  arrow(from: Point, to: Point, look?: Partial<LineLook>) {
    const { arrowsLen, arrowsRadians } = this.params;
    const length = Math.min(arrowsLen / 2, Math.hypot(to.x - from.x, to.y - from.y) / 2);
    this.line([from, to], look);
    this.stroke(arrowHead(from, to, length, arrowsRadians), look);
  }

  stroke(trace: Trace, look?: Partial<LineLook>) {
    this.shapes.push({ trace, line: { ...this.drawing.style, ...look } });
  }

  /** Behind the lines: it lets the candles show through, and touches too. */
  tint(trace: Trace, opacity: number, colour = this.colour) {
    this.shapes.push({ trace, fill: withAlpha(colour, opacity) });
  }

  /** With its border; wherever it is touched it is meant. */
  body(trace: Trace, fill: Colour, look?: Partial<LineLook>) {
    this.shapes.push({ trace, fill, isBody: true, line: { ...this.drawing.style, ...look } });
  }

  write(text: string | readonly string[], at: Point, hold: Point, look: Partial<LabelLook> = {}) {
    const lines = typeof text === 'string' ? [text] : text;
    this.labels.push({ style: SMALL_TEXT, colour: this.textColour, ...look, lines, at, hold });
  }
}
