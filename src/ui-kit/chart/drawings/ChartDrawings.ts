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
import { DrawingDrag } from './hand/DrawingDrag';
import type { DrawingBoard, DrawingGesture } from './hand/DrawingGesture';
import { DrawingInProgress } from './hand/DrawingInProgress';
import { Eraser } from './hand/Eraser';
import { LastUsedStyles } from './LastUsedStyles';
import { paintMagnifier } from './magnify';
import { readDrawings } from './readDrawings';
import { toolFor } from './sketchOf';
import type { Tool } from './tools/Tool';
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
const REACHES: readonly Px[] = [3, 20];
/** Distance within which a new point snaps to a price of the candle. */
const MAGNET: Px = 12;

export class ChartDrawings implements Drawings, DrawingBoard {
  onChange = () => {};
  onState: (state: DrawingState) => void = () => {};
  state = INITIAL_DRAWING_STATE;
  drawings: readonly Drawing[] = [];
  private isHidden = false;
  private placing: DrawingInProgress | null = null;
  private readonly styles = new LastUsedStyles();
  private readonly book = new SketchCache();
  /** Measurement that is displayed until the next tap. */
  private measured: Drawing | null = null;
  private hand: DrawingGesture | null = null;
  /**
   * Drawings as they were last painted. Taps are compared with these, because the user aims at
   * them.
   */
  private shown: readonly PaintedDrawing[] = [];

  constructor(private readonly chart: ChartController) {}

  get all(): readonly Drawing[] {
    return this.drawings.filter((drawing) => toolFor(drawing)?.shows !== 'text' || drawing.text);
  }

  load(stored: unknown, keepsNote = false) {
    this.letGo();
    const { all } = this;
    const waiting = keepsNote ? this.drawings.filter((drawing) => !all.includes(drawing)) : [];
    this.drawings = [...readDrawings(stored), ...waiting];
    this.report({ awaitsContent: null });
  }

  hide(hidden: boolean) {
    this.stop();
    this.isHidden = hidden;
  }

  start(name: DrawingTool) {
    this.stop();
    this.isHidden = false;
    this.takeUp(name);
  }

  stop() {
    this.hand?.cancel();
    this.hand = null;
    this.finish();
    this.letGo();
  }

  private letGo() {
    this.hand?.cancel();
    this.hand = null;
    this.placing = null;
    this.measured = null;
    this.report({ tool: null, selected: null });
  }

  finish() {
    if (this.placing?.canEnd) this.placing.end();
  }

  select(id: string | null) {
    this.report({ selected: this.drawings.find((drawing) => drawing.id === id) ?? null });
  }

  change(id: string, change: DrawingChange) {
    const changed = this.drawings.find((drawing) => drawing.id === id);
    if (changed && change.style) this.styles.remember(changed, change.style);
    this.drawings = this.drawings.map((drawing) =>
      drawing.id === id ? { ...drawing, ...change } : drawing,
    );
    this.keep('text' in change ? { awaitsContent: null } : {});
  }

  erase(id: string) {
    this.drawings = this.drawings.filter((drawing) => drawing.id !== id);
    this.keep();
  }

  eraseAll() {
    this.letGo();
    this.drawings = [];
    this.keep();
  }

  keep(change: Partial<DrawingState> = {}) {
    this.report(change);
    this.onChange();
  }

  private takeUp(name: DrawingTool) {
    const tool = toolFor({ tool: name });
    if (tool) {
      const style = this.styles.of(name, this.chart.scene);
      const begun = { id: crypto.randomUUID(), tool: name, points: [], style };
      this.placing = new DrawingInProgress(this, begun, tool, (drawing) => this.add(drawing, tool));
    }
    this.report({ tool: name, selected: null });
  }

  private add(drawing: Drawing, { isFreehand, shows }: Tool) {
    this.placing = null;
    if (drawing.tool === 'measure') {
      this.measured = drawing;
      return this.report({ tool: null });
    }
    this.drawings = [...this.drawings, drawing];
    this.onChange();
    // Freehand drawings usually consist of several lines, so the tool stays selected.
    if (isFreehand) this.takeUp(drawing.tool);
    else this.report({ tool: null, selected: drawing, awaitsContent: shows ? drawing : null });
  }

  /**
   * Updates the state with the current versions of its drawings, and notifies the app if anything
   * has changed.
   */
  private report(change: Partial<DrawingState>) {
    const { awaitsContent, selected, tool } = { ...this.state, ...change };
    const now = (known: Drawing | null) => this.drawings.find(({ id }) => id === known?.id) ?? null;
    const progress = this.placing?.progress ?? null;
    const state = { tool, progress, selected: now(selected), awaitsContent: now(awaitsContent) };
    this.chart.redraw('picture');
    if (deepEquals(state, this.state)) return;
    this.state = state;
    this.onState(state);
  }

  get space(): ChartCoordinates {
    return new ChartCoordinates(this.chart.scene);
  }

  snap(at: Point): DrawingPoint {
    return this.space.snappedPointAt(at, MAGNET);
  }

  drawingAt(at: Point): Drawing | null {
    for (const reach of REACHES) {
      const touched = this.shown.findLast((painted) => isTouched(painted, at, reach));
      if (touched) return touched.sketch.drawing;
    }
    return null;
  }

  down(at: Point, time: Millis): boolean {
    const { candles, main } = this.chart.scene;
    if (this.isHidden || candles.length === 0 || !containsPoint(main.rect, at)) return false;
    this.hand = this.handAt(at, time);
    this.chart.redraw('picture');
    return this.hand !== null;
  }

  private handAt(at: Point, time: Millis): DrawingGesture | null {
    const { selected, tool } = this.state;
    if (tool === 'eraser') return new Eraser(this, at);
    if (this.placing) {
      this.placing.down(at, time);
      return this.placing;
    }
    if (!selected) return null;
    const handle = handleAt(selected, at, this.space);
    const isHeld = handle !== null || this.drawingAt(at)?.id === selected.id;
    return isHeld ? new DrawingDrag(this, selected, at, handle) : null;
  }

  move(at: Point, time: Millis) {
    this.hand?.move(at, time);
    this.chart.redraw('picture');
  }

  up(at: Point) {
    const { hand } = this;
    this.hand = null;
    hand?.up(at);
    this.report({});
  }

  cancel() {
    this.hand?.cancel();
    this.hand = null;
    this.chart.redraw('picture');
  }

  tap(at: Point): boolean {
    if (this.isHidden) return false;
    const touched = this.measured ? null : this.drawingAt(at);
    const isMeant = touched !== null || this.measured !== null || this.state.selected !== null;
    this.measured = null;
    if (isMeant) this.report({ selected: touched });
    return isMeant;
  }

  hover(at: Point): boolean {
    if (!this.placing) return this.state.tool !== null;
    this.placing.hover(at);
    this.chart.redraw('picture');
    return true;
  }

  paint(pen: Pen, scene: Scene): readonly Rect[] {
    const space = new ChartCoordinates(scene);
    const { selected } = this.state;
    pen.ctx.lineJoin = 'round';
    pen.ctx.lineCap = 'round';
    const passing = [this.placing?.drawing, this.measured].filter((drawing) => !!drawing);
    const drawings = this.isHidden ? [] : [...this.drawings, ...passing];
    this.shown = paintSketches(pen, this.book.sketchAll(drawings, space, selected));
    this.paintHandles(pen, space);
    return this.shown.flatMap(({ boxes }) => boxes);
  }

  private paintHandles(pen: Pen, space: ChartCoordinates) {
    const inHand = this.placing?.drawing ?? this.state.selected;
    const painted = this.shown.find(({ sketch }) => sketch.drawing.id === inHand?.id);
    if (!painted || this.placing?.isFreehand) return;
    // Don't paint the handle that the user is dragging: it would hide the place that they are
    // aiming at.
    const held = this.hand?.held;
    const handles = handlesOf(painted.sketch.drawing, space).filter(
      ({ price, time }) => time !== held?.time || price !== held.price,
    );
    paintHandles(pen, handles, painted.boxes, space.scene.config.draw);
  }

  get hasFront(): boolean {
    return this.hand?.held != null && this.chart.scene.config.draw.magnifier.enable;
  }

  paintFront(pen: Pen, scene: Scene, behind: readonly HTMLCanvasElement[]) {
    const held = this.hand?.held;
    const space = new ChartCoordinates(scene);
    if (held) paintMagnifier(pen, space, space.spotOf(held), behind);
  }
}
