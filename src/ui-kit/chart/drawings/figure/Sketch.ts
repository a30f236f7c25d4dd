import { type Colour, withAlpha } from '../../config/colour';
import type { DrawConfig } from '../../config/drawConfigCodec';
import type { Point, Px } from '../../units';
import type { ChartCoordinates } from '../ChartCoordinates';
import type { Drawing } from '../types';
import { type LabelStyle, SMALL_TEXT } from './labels';
import { arrowHead, lineThrough, type Trace } from './traces';

export interface LineStyle {
  readonly colour: Colour;
  readonly width: Px;
  readonly dashes?: readonly Px[];
}

export interface Shape {
  readonly trace: Trace;
  readonly line?: LineStyle;
  readonly fill?: Colour;
  /**
   * Whether a touch inside the shape selects the drawing. Otherwise, only a touch on its line does.
   */
  readonly isBody?: boolean;
}

export interface Label extends LabelStyle {
  readonly lines: readonly string[];
  readonly at: Point;
  /**
   * Part of the label that is placed at `at`: 0 for its left or top edge, 1 for its right or bottom
   * edge.
   */
  readonly align: Point;
}

export interface DrawnIcon {
  /** SVG path on a grid of 24 by 24. */
  readonly outline: string;
  /** Centre of the icon. */
  readonly at: Point;
  readonly size: Px;
  readonly colour: Colour;
}

const DASHES = [4, 3];
/** Brightness, from 0 to 255, above which white text isn't legible. */
const BRIGHT = 160;

/** Shapes, labels and icons of one drawing. They are added by its tool. */
export class Sketch {
  readonly shapes: Shape[] = [];
  readonly labels: Label[] = [];
  readonly icons: DrawnIcon[] = [];
  /**
   * How far the chart has been scrolled since the sketch was made. The sketch is painted shifted by
   * this distance.
   */
  shift: Px = 0;

  constructor(
    readonly drawing: Drawing,
    readonly coordinates: ChartCoordinates,
    readonly isSelected = false,
  ) {}

  get colour(): Colour {
    return this.drawing.style.colour;
  }

  /** Colour for text on a background of the drawing's colour: black or white. */
  get contrastColour(): Colour {
    const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) =>
      Number.parseInt(this.colour.slice(start, start + 2), 16),
    );
    return 0.3 * red + 0.59 * green + 0.11 * blue > BRIGHT ? '#000000ff' : '#ffffffff';
  }

  get params(): DrawConfig['drawParams'] {
    return this.coordinates.scene.config.draw.drawParams;
  }

  get textColour(): Colour {
    return this.coordinates.scene.config.setting.textColor;
  }

  line(points: readonly Point[], style?: Partial<LineStyle>) {
    this.stroke(lineThrough(points), style);
  }

  dashed(points: readonly Point[], style?: Partial<LineStyle>) {
    this.line(points, { width: 1, dashes: DASHES, ...style });
  }

  /** Adds a line with an arrowhead, which is at most half as long as the line. */
  arrow(from: Point, to: Point, style?: Partial<LineStyle>) {
    const { arrowsLen, arrowsRadians } = this.params;
    const length = Math.min(arrowsLen / 2, Math.hypot(to.x - from.x, to.y - from.y) / 2);
    this.line([from, to], style);
    this.stroke(arrowHead(from, to, length, arrowsRadians), style);
  }

  stroke(trace: Trace, style?: Partial<LineStyle>) {
    this.shapes.push({ trace, line: { ...this.drawing.style, ...style } });
  }

  /** Adds a translucent fill. Touches on it don't select the drawing. */
  tint(trace: Trace, opacity: number, colour = this.colour) {
    this.shapes.push({ trace, fill: withAlpha(colour, opacity) });
  }

  /** Adds a filled shape with a border. A touch anywhere on it selects the drawing. */
  body(trace: Trace, fill: Colour, style?: Partial<LineStyle>) {
    this.shapes.push({ trace, fill, isBody: true, line: { ...this.drawing.style, ...style } });
  }

  write(
    text: string | readonly string[],
    at: Point,
    align: Point,
    style: Partial<LabelStyle> = {},
  ) {
    const lines = typeof text === 'string' ? [text] : text;
    this.labels.push({
      textStyle: SMALL_TEXT,
      colour: this.textColour,
      ...style,
      lines,
      at,
      align,
    });
  }
}
