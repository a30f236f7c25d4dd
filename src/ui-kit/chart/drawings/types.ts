import type { ChartOverlay } from '../ChartOverlay';
import type { Colour } from '../config/colour';
import type { Millis, Value } from '../units';

/** Drawing tools. Saved drawings and the chart page use the same names. */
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

/**
 * Position by time and price, which is valid for every interval. It can be between two candles, or
 * outside them.
 */
export interface DrawingPoint {
  readonly time: Millis;
  readonly price: Value;
}

/** Position on the screen, as fractions of the width and height of the candle pane. */
export interface PanePosition {
  readonly x: number;
  readonly y: number;
}

export interface DrawingStyle {
  readonly colour: Colour;
  /** In CSS pixels. */
  readonly width: number;
}

/**
 * A drawing as it is saved and as it is sent between the chart page and the app. Must be plain
 * data.
 */
export interface Drawing {
  readonly id: string;
  readonly tool: DrawingTool;
  /** Empty if the drawing stays in place on the screen. */
  readonly points: readonly DrawingPoint[];
  readonly place?: PanePosition;
  readonly style: DrawingStyle;
  /** Text that the user has written, or the emoji, sticker or icon that they have chosen. */
  readonly text?: string;
}

export type DrawingChange = Partial<Pick<Drawing, 'style' | 'text'>>;

/** How many points of the current drawing are set, and how many it needs. */
export interface DrawingProgress {
  readonly pointsSet: number;
  /** Null if the user can set any number of points. */
  readonly pointsNeeded: number | null;
}

/** Shown by the app next to the chart. */
export interface DrawingState {
  /** Selected tool. Null while the user is only looking at the chart. */
  readonly tool: DrawingTool | null;
  /** Null if the user isn't setting points. */
  readonly progress: DrawingProgress | null;
  readonly selected: Drawing | null;
  /**
   * New drawing that needs a text or a picture. The app asks the user for it, then changes or
   * erases the drawing.
   */
  readonly awaitingContent: Drawing | null;
}

export const INITIAL_DRAWING_STATE: DrawingState = {
  tool: null,
  progress: null,
  selected: null,
  awaitingContent: null,
};

/** Commands that are available both inside the chart page and from the app. */
export interface DrawingCommands {
  start(tool: DrawingTool): void;
  /**
   * Deselects the tool and the drawing, and discards an unfinished drawing. A line that can have
   * any number of points is kept with those that are set.
   */
  stop(): void;
  /** Ends a line that can have any number of points. */
  finish(): void;
  select(id: string | null): void;
  change(id: string, change: DrawingChange): void;
  erase(id: string): void;
}

/**
 * The drawings on a chart. Create them with `createDrawings(chart)`, and display them with
 * `chart.setOverlay(drawings)`.
 */
export interface Drawings extends DrawingCommands, ChartOverlay {
  /** All drawings to be saved. */
  readonly all: readonly Drawing[];
  readonly state: DrawingState;
  /**
   * Replaces the drawings, for example when another symbol is shown. Skips invalid ones. With
   * `keepsNote`, keeps a new note that has no text yet and therefore isn't saved.
   */
  load(stored: unknown, options?: { readonly keepsNote?: boolean }): void;
  eraseAll(): void;
  /** Hidden drawings are kept, but the user can neither see nor touch them. */
  setHidden(hidden: boolean): void;
  /** Called when there is something new to save, and not on every move of the finger. */
  onChange: () => void;
  onState: (state: DrawingState) => void;
}
