/** In pixels. A touch that moves less is a tap. */
const DRAG_THRESHOLD = 8;
/** In pixels per second. */
const MIN_FLING_SPEED = 200;
/**
 * If the finger has stopped for longer than this before it is lifted, the movement isn't a fling.
 */
const MAX_FLING_PAUSE_MS = 80;

/**
 * Moves the row sideways by `offset` pixels, without a React render. The movement is animated,
 * except while the row follows a finger.
 */
export function moveRow(row: HTMLElement, offset: number, { followsFinger = false } = {}) {
  row.style.transition = followsFinger ? 'none' : '';
  row.style.transform = offset ? `translateX(${offset * openingDirection(row)}px)` : '';
}

/** Returns 1 if the row opens to the right, and -1 if it opens to the left. */
const openingDirection = (row: HTMLElement) => (getComputedStyle(row).direction === 'rtl' ? 1 : -1);

/** Movement of one finger on a row, from the first touch. */
export class RowDrag {
  private readonly row: HTMLElement;
  private readonly start: PointerEvent;
  private readonly startOffset: number;
  /** Offset of the open row. */
  private readonly actionWidth: number;
  private last: PointerEvent;
  private offset: number;
  private speed = 0;
  /**
   * Whether the finger is dragging the row. False as long as the touch may still be a tap, and
   * while the list scrolls.
   */
  isDragging = false;

  constructor(row: HTMLElement, start: PointerEvent, actionWidth: number, isOpen: boolean) {
    this.row = row;
    this.start = start;
    this.last = start;
    this.actionWidth = actionWidth;
    this.startOffset = isOpen ? actionWidth : 0;
    this.offset = this.startOffset;
  }

  follow(event: PointerEvent) {
    const dx = event.clientX - this.start.clientX;
    const dy = event.clientY - this.start.clientY;
    if (!this.isDragging) {
      if (Math.abs(dx) < DRAG_THRESHOLD || Math.abs(dx) < Math.abs(dy)) return;
      this.isDragging = true;
      this.row.setPointerCapture(event.pointerId);
    }
    const opening = openingDirection(this.row);
    const elapsed = event.timeStamp - this.last.timeStamp;
    if (elapsed > 0) {
      this.speed = ((event.clientX - this.last.clientX) * opening * 1000) / elapsed;
    }
    this.last = event;
    this.offset = Math.min(Math.max(this.startOffset + dx * opening, 0), this.actionWidth);
    moveRow(this.row, this.offset, { followsFinger: true });
  }

  /** Returns whether the row stays open. */
  release({ timeStamp }: PointerEvent): boolean {
    const hasPaused = timeStamp - this.last.timeStamp > MAX_FLING_PAUSE_MS;
    const isFling = !hasPaused && Math.abs(this.speed) > MIN_FLING_SPEED;
    const opens = isFling ? this.speed > 0 : this.offset > this.actionWidth / 2;
    moveRow(this.row, opens ? this.actionWidth : 0);
    return opens;
  }
}
