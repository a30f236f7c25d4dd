import type { ChartOverlay } from '../ChartOverlay';
import type { Colour } from '../config/colour';
import type { Millis, Value } from '../units';

/** The 48 tools, by the names that the page with the chart knows them by. */
export type DrawingTool =
  | 'measure'
  | 'eraser'
  | 'trend_line'
  | 'ray'
  | 'info_line'
  | 'extended'
  | 'path'
  | 'curve'
  | 'fib_retracement'
  | 'fib_trend_ext'
  | 'fib_channel'
  | 'fib_timezone'
  | 'fib_speed_resist_arcs'
  | 'fib_trend_time'
  | 'xabcd_pattern'
  | 'abcd_pattern'
  | 'head_and_shoulders'
  | 'elliott_impulse_wave'
  | 'elliott_triangle_wave'
  | 'elliott_correction'
  | 'long_position'
  | 'short_position'
  | 'forecast'
  | 'rotated_rectangle'
  | 'brush'
  | 'highlighter'
  | 'arrow_marker'
  | 'arrow_up'
  | 'arrow_down'
  | 'arrow_left'
  | 'arrow_right'
  | 'rectangle'
  | 'circle'
  | 'ellipse'
  | 'arc'
  | 'triangle'
  | 'double_curve'
  | 'text'
  | 'anchored_text'
  | 'note'
  | 'signpost'
  | 'comment'
  | 'price_label'
  | 'price_note'
  | 'flag'
  | 'emoji'
  | 'sticker'
  | 'icon';

/** Between and beyond the candles too: the time says where, whatever the interval. */
export interface DrawingPoint {
  readonly time: Millis;
  readonly price: Value;
}

/** A place on the screen, as parts of the width and the height of the candles' pane. */
export interface DrawingPlace {
  readonly x: number;
  readonly y: number;
}

export interface DrawingStyle {
  readonly colour: Colour;
  /** In logical pixels. */
  readonly width: number;
}

/** A drawing as it is stored and as it crosses between the page and the app: plain data. */
export interface Drawing {
  readonly id: string;
  readonly tool: DrawingTool;
  /** Empty for what stays at its place on the screen. */
  readonly points: readonly DrawingPoint[];
  readonly place?: DrawingPlace;
  readonly style: DrawingStyle;
  /** What the user has written, or the emoji, the sticker or the icon that he has chosen. */
  readonly text?: string;
}

export type DrawingChange = Partial<Pick<Drawing, 'style' | 'text'>>;

/** Of the drawing in the making. */
export interface DrawingProgress {
  readonly set: number;
  /** Null for a line that has as many points as the user likes. */
  readonly of: number | null;
}

/** What the app shows beside the chart. */
export interface DrawingState {
  /** In the user's hand; null while he only looks at the chart. */
  readonly tool: DrawingTool | null;
  /** Null where no points are counted. */
  readonly progress: DrawingProgress | null;
  readonly selected: Drawing | null;
  /** A drawing that waits for its text: the app asks for it, then changes or erases the drawing. */
  readonly asksText: Drawing | null;
}

export const NOTHING_DRAWN: DrawingState = {
  tool: null,
  progress: null,
  selected: null,
  asksText: null,
};

/** What can be done with the drawings, from inside the page and from the app alike. */
export interface DrawingCommands {
  start(tool: DrawingTool): void;
  /**
   * Puts the tool away, with what was begun, and lets go of the chosen drawing. A line of any length
   * stays as it is.
   */
  stop(): void;
  /** A line of any length ends with its newest point. */
  finish(): void;
  select(id: string | null): void;
  change(id: string, change: DrawingChange): void;
  erase(id: string): void;
}

/**
 * The drawings on a chart. `createDrawings(chart)` in this folder makes them, and
 * `chart.setOverlay(drawings)` puts them on it.
 */
export interface Drawings extends DrawingCommands, ChartOverlay {
  /** All that is to be stored. */
  readonly all: readonly Drawing[];
  readonly state: DrawingState;
  /**
   * Another symbol's, or none. What can't be read of them is left out. With `keepsNote`, a note that
   * still waits for its words, and so isn't stored, stays.
   */
  load(stored: unknown, keepsNote?: boolean): void;
  eraseAll(): void;
  /** They are kept, but neither seen nor touched. */
  hide(hidden: boolean): void;
  /** Called when there is something new to store: not for each move of a finger. */
  onChange: () => void;
  onState: (state: DrawingState) => void;
}
