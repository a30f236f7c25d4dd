import { prefersReducedMotion } from '../theme/prefersReducedMotion';

const DURATION_MS = 300;

interface Position {
  readonly left: number;
  readonly top: number;
}

/** Animates rows from their previous to their current places, and fades added and removed ones. */
export class RowMotion {
  private positions: Map<string, Position> | null = null;
  private readonly fadeOuts = new WeakMap<Element, Animation>();
  /** Whether the user has dragged the rows to their new places, so that they need no animation. */
  wasDragged = false;

  update(list: Element, onRemoved: (id: string) => void) {
    const duration = prefersReducedMotion() ? 0 : DURATION_MS;
    const previousPositions = this.positions;
    const positions = new Map<string, Position>();
    let isAnyMoving = false;
    const newRows: HTMLElement[] = [];
    for (const row of list.children as HTMLCollectionOf<HTMLElement>) {
      const id = row.dataset.id ?? '';
      // Unlike `getBoundingClientRect()`, these ignore scrolling and running animations.
      const position = { left: row.offsetLeft, top: row.offsetTop };
      const previous = previousPositions?.get(id);
      positions.set(id, position);
      if (row.inert) {
        this.fadeOut(row, duration, () => onRemoved(id));
        continue;
      }
      this.fadeBack(row);
      if (previousPositions && !previous) newRows.push(row);
      else if (previous && !this.wasDragged) {
        const [x, y] = [previous.left - position.left, previous.top - position.top];
        if (!x && !y) continue;
        isAnyMoving = true;
        row.animate(
          { translate: [`${x}px ${y}px`, '0px 0px'] },
          { duration, easing: 'ease-out', composite: 'add' },
        );
      }
    }
    // New rows appear after the others have made space for them.
    const delay = isAnyMoving ? duration : 0;
    for (const row of newRows) {
      row.animate({ opacity: [0, 1] }, { duration, delay, fill: 'backwards' });
    }
    this.positions = positions;
    this.wasDragged = false;
  }

  private fadeOut(row: Element, duration: number, onRemoved: () => void) {
    if (this.fadeOuts.has(row)) return;
    const fading = row.animate({ opacity: 0 }, { duration, fill: 'forwards' });
    fading.onfinish = onRemoved;
    this.fadeOuts.set(row, fading);
  }

  /** Fades a row in again, from its current opacity, if it returns before it has disappeared. */
  private fadeBack(row: Element) {
    const fading = this.fadeOuts.get(row);
    if (!fading) return;
    this.fadeOuts.delete(row);
    fading.onfinish = () => fading.cancel();
    fading.reverse();
  }
}
