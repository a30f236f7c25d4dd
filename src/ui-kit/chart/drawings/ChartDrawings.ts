/*
 * Holds the drawings of one chart and turns taps, drags and hovering into changes to them.
 * Starting a tool creates a drawing in progress, which joins the list when it is complete; a
 * measurement is kept apart and isn't part of the list. Pointer input goes to one gesture at a
 * time, from `down` through `move` to `up` or `cancel`. Changes to the state pass through
 * `updateState`, which redraws and notifies the app, while `onChange` reports changes to the list.
 * Painting also records what is on the screen, and later taps are compared with that.
 */
import { deepEquals } from '@/lib/deepEquals';
import type { ChartController } from '../ChartController';
import type { Pen } from '../paint/Pen';
import type { Scene } from '../scene/Scene';
import { containsPoint, type Millis, type Point, type Px, type Rect } from '../units';
import { ChartCoordinates } from './ChartCoordinates';
import { handleAt, handlesOf, paintHandles } from './figure/handles';
import { isTouched } from './figure/isTouched';
import { type PaintedDrawing, paintSketches } from './figure/paintSketches';
import { SketchCache } from './figure/SketchCache';
import { DrawingDrag } from './gestures/DrawingDrag';
import type { DrawingBoard, DrawingGesture } from './gestures/DrawingGesture';
import { DrawingInProgress } from './gestures/DrawingInProgress';
import { Eraser } from './gestures/Eraser';
import { LastUsedStyles } from './LastUsedStyles';
import { paintMagnifier } from './paintMagnifier';
import { readDrawings } from './readDrawings';
import { toolFor } from './sketchOf';
import type { ToolDefinition } from './tools/ToolDefinition';
import {
  type Drawing,
  type DrawingChange,
  type DrawingPoint,
  type DrawingState,
  type Drawings,
  type DrawingTool,
  INITIAL_DRAWING_STATE,
} from './types';

/**
 * Distances at which a tap selects a drawing. The small distance is tried first, so that an exact
 * hit is preferred.
 */
const TAP_DISTANCES: readonly Px[] = [3, 20];
/** Distance within which a new point snaps to a price of the candle. */
const SNAP_DISTANCE: Px = 12;

/** Drawings on one chart, with the selected tool and the gesture that changes them. */
export class ChartDrawings implements Drawings, DrawingBoard {
  onChange = () => {};
  onState: (state: DrawingState) => void = () => {};
  state = INITIAL_DRAWING_STATE;
  /**
   * In painting order, so later drawings cover earlier ones. Replaced by a new array on each
   * change here, not modified in place.
   */
  drawings: readonly Drawing[] = [];
  private isHidden = false;
  private inProgress: DrawingInProgress | null = null;
  private readonly styles = new LastUsedStyles();
  private readonly sketches = new SketchCache();
  /** Measurement that is displayed until the next tap. */
  private measurement: Drawing | null = null;
  /**
   * Can be the same object as `inProgress`, while the user is placing a point of a new drawing.
   */
  private gesture: DrawingGesture | null = null;
  /**
   * Drawings as they were last painted. Taps are compared with these, because the user aims at
   * them.
   */
  private paintedDrawings: readonly PaintedDrawing[] = [];

  constructor(private readonly chart: ChartController) {}

  /**
   * Leaves out text drawings whose text is missing or empty, such as a note that has just been
   * placed.
   */
  get all(): readonly Drawing[] {
    return this.drawings.filter((drawing) => toolFor(drawing)?.content !== 'text' || drawing.text);
  }

  /**
   * Replaces the list without calling `onChange` itself, since the drawings come from outside.
   * With `keepsNote`, notes that have no text yet survive the replacement and are put at the end.
   */
  load(stored: unknown, { keepsNote = false } = {}) {
    this.reset();
    const { all } = this;
    const notesWithoutText = keepsNote
      ? this.drawings.filter((drawing) => !all.includes(drawing))
      : [];
    this.drawings = [...readDrawings(stored), ...notesWithoutText];
    // `reset` leaves `awaitingContent` as it is, so it has to be cleared here.
    this.updateState({ awaitingContent: null });
  }

  setHidden(hidden: boolean) {
    this.stop();
    this.isHidden = hidden;
  }

  start(name: DrawingTool) {
    this.stop();
    this.isHidden = false;
    this.selectTool(name);
  }

  /**
   * The order matters: `finish` may still add a drawing that has enough points, and `reset` would
   * discard it. `reset` then also drops the new drawing that a freehand tool begins after each
   * line.
   */
  stop() {
    this.gesture?.cancel();
    this.gesture = null;
    this.finish();
    this.reset();
  }

  private reset() {
    this.gesture?.cancel();
    this.gesture = null;
    this.inProgress = null;
    this.measurement = null;
    this.updateState({ tool: null, selected: null });
  }

  finish() {
    if (this.inProgress?.canEnd) this.inProgress.end();
  }

  /**
   * Null or an unknown id clears the selection.
   */
  select(id: string | null) {
    this.updateState({ selected: this.drawings.find((drawing) => drawing.id === id) ?? null });
  }

  change(id: string, change: DrawingChange) {
    const changed = this.drawings.find((drawing) => drawing.id === id);
    // Gets the drawing as it was before the change, so this has to come before the list is
    // replaced.
    if (changed && change.style) this.styles.remember(changed, change.style);
    this.drawings = this.drawings.map((drawing) =>
      drawing.id === id ? { ...drawing, ...change } : drawing,
    );
    // Any change that contains `text`, even an empty one, ends the wait for content.
    this.commit('text' in change ? { awaitingContent: null } : {});
  }

  /**
   * The selection needs no extra step: `updateState` no longer finds the erased drawing and sets
   * it to null.
   */
  erase(id: string) {
    this.drawings = this.drawings.filter((drawing) => drawing.id !== id);
    this.commit();
  }

  eraseAll() {
    this.reset();
    this.drawings = [];
    this.commit();
  }

  commit(change: Partial<DrawingState> = {}) {
    this.updateState(change);
    this.onChange();
  }

  private selectTool(name: DrawingTool) {
    const tool = toolFor({ tool: name });
    // A tool without a definition starts no drawing, and is then only recorded in the state.
    if (tool) {
      const style = this.styles.of(name, this.chart.scene);
      const newDrawing = { id: crypto.randomUUID(), tool: name, points: [], style };
      this.inProgress = new DrawingInProgress(this, newDrawing, tool, (drawing) =>
        this.add(drawing, tool),
      );
    }
    this.updateState({ tool: name, selected: null });
  }

  private add(drawing: Drawing, { isFreehand, content }: ToolDefinition) {
    // Has to be cleared first, because `updateState` reads the progress from it and `selectTool`
    // puts a new drawing here.
    this.inProgress = null;
    if (drawing.tool === 'measure') {
      this.measurement = drawing;
      return this.updateState({ tool: null });
    }
    // Has to happen before the drawing is selected below, because `updateState` looks it up in
    // this list by its id.
    this.drawings = [...this.drawings, drawing];
    this.onChange();
    // Freehand drawings usually consist of several lines, so the tool stays selected.
    if (isFreehand) this.selectTool(drawing.tool);
    else
      this.updateState({
        tool: null,
        selected: drawing,
        awaitingContent: content ? drawing : null,
      });
  }

  /**
   * Updates the state with the current versions of its drawings, and notifies the app if anything
   * has changed.
   */
  private updateState(change: Partial<DrawingState>) {
    const { awaitingContent, selected, tool } = { ...this.state, ...change };
    // Looks drawings up by id, because `change` replaces the object. A drawing that isn't in the
    // list becomes null.
    const currentVersionOf = (drawing: Drawing | null) =>
      this.drawings.find(({ id }) => id === drawing?.id) ?? null;
    const progress = this.inProgress?.progress ?? null;
    const state = {
      tool,
      progress,
      selected: currentVersionOf(selected),
      awaitingContent: currentVersionOf(awaitingContent),
    };
    // Redraws even if the state is the same, because the list or the measurement may have changed
    // without it.
    this.chart.redraw('panes');
    if (deepEquals(state, this.state)) return;
    this.state = state;
    this.onState(state);
  }

  get coordinates(): ChartCoordinates {
    return new ChartCoordinates(this.chart.scene);
  }

  snap(at: Point): DrawingPoint {
    return this.coordinates.snappedPointAt(at, SNAP_DISTANCE);
  }

  /**
   * Searches from the topmost drawing down, once for each distance. If a line on top is 15 pixels
   * away and a covered one 2 pixels, the covered one is found in the first round.
   */
  drawingAt(at: Point): Drawing | null {
    for (const reach of TAP_DISTANCES) {
      const touched = this.paintedDrawings.findLast((painted) => isTouched(painted, at, reach));
      if (touched) return touched.sketch.drawing;
    }
    return null;
  }

  /**
   * Returns whether the drawings take over this gesture. They don't while hidden, without candles,
   * or outside the candle pane.
   */
  down(at: Point, time: Millis): boolean {
    const { candles, main } = this.chart.scene;
    if (this.isHidden || candles.length === 0 || !containsPoint(main.rect, at)) return false;
    this.gesture = this.gestureAt(at, time);
    this.chart.redraw('panes');
    return this.gesture !== null;
  }

  /**
   * The eraser comes first, then a drawing in progress, then the selected drawing. A drawing that
   * isn't selected can't be dragged; it has to be tapped first.
   */
  private gestureAt(at: Point, time: Millis): DrawingGesture | null {
    const { selected, tool } = this.state;
    if (tool === 'eraser') return new Eraser(this, at);
    if (this.inProgress) {
      this.inProgress.down(at, time);
      return this.inProgress;
    }
    if (!selected) return null;
    const handle = handleAt(selected, at, this.coordinates);
    // Without a handle, the drawing can still be grabbed anywhere on its painted shape.
    const isGrabbed = handle !== null || this.drawingAt(at)?.id === selected.id;
    return isGrabbed ? new DrawingDrag(this, selected, at, handle) : null;
  }

  move(at: Point, time: Millis) {
    this.gesture?.move(at, time);
    this.chart.redraw('panes');
  }

  up(at: Point) {
    const { gesture } = this;
    // Cleared before `up` runs, so that updates which it triggers no longer see an active gesture.
    this.gesture = null;
    gesture?.up(at);
    // Nothing is changed explicitly, but this picks up the new progress of the drawing.
    this.updateState({});
  }

  /**
   * Ends only the gesture. The selected tool and the drawing in progress remain, unlike in `stop`.
   */
  cancel() {
    this.gesture?.cancel();
    this.gesture = null;
    this.chart.redraw('panes');
  }

  /**
   * Returns whether the tap had an effect here. While a measurement is shown, a tap just removes
   * it and clears the selection, even if it hits a drawing. A tap on an empty place is also
   * handled if it deselects something.
   */
  tap(at: Point): boolean {
    if (this.isHidden) return false;
    const touched = this.measurement ? null : this.drawingAt(at);
    const isHandled = touched !== null || this.measurement !== null || this.state.selected !== null;
    this.measurement = null;
    if (isHandled) this.updateState({ selected: touched });
    return isHandled;
  }

  hover(at: Point): boolean {
    if (!this.inProgress) return this.state.tool !== null;
    this.inProgress.hover(at);
    this.chart.redraw('panes');
    return true;
  }

  paint(pen: Pen, scene: Scene): readonly Rect[] {
    const coordinates = new ChartCoordinates(scene);
    const { selected } = this.state;
    pen.ctx.lineJoin = 'round';
    pen.ctx.lineCap = 'round';
    // Put after the stored drawings, so that they are painted on top.
    const temporary = [this.inProgress?.drawing, this.measurement].filter((drawing) => !!drawing);
    const drawings = this.isHidden ? [] : [...this.drawings, ...temporary];
    // Has to be set before the handles are painted, which look up the active drawing here. While
    // hidden it is empty, so there are no handles either.
    this.paintedDrawings = paintSketches(
      pen,
      this.sketches.sketchAll(drawings, coordinates, selected),
    );
    this.paintHandles(pen, coordinates);
    return this.paintedDrawings.flatMap(({ boxes }) => boxes);
  }

  private paintHandles(pen: Pen, coordinates: ChartCoordinates) {
    const active = this.inProgress?.drawing ?? this.state.selected;
    const painted = this.paintedDrawings.find(({ sketch }) => sketch.drawing.id === active?.id);
    if (!painted || this.inProgress?.isFreehand) return;
    // Don't paint the handle that the user is dragging: it would hide the place that they are
    // aiming at.
    const activePoint = this.gesture?.activePoint;
    // Compares time and price exactly. Without an active point the first comparison is true for
    // every handle, so all are kept.
    const handles = handlesOf(painted.sketch.drawing, coordinates).filter(
      ({ price, time }) => time !== activePoint?.time || price !== activePoint.price,
    );
    paintHandles(pen, handles, painted.boxes, coordinates.scene.config.draw);
  }

  get hasFront(): boolean {
    return this.gesture?.activePoint != null && this.chart.scene.config.draw.magnifier.enable;
  }

  paintFront(pen: Pen, scene: Scene, behind: readonly HTMLCanvasElement[]) {
    const activePoint = this.gesture?.activePoint;
    const coordinates = new ChartCoordinates(scene);
    if (activePoint) paintMagnifier(pen, coordinates, coordinates.spotOf(activePoint), behind);
  }
}
