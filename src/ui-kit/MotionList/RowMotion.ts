import { prefersReducedMotion } from '../theme/prefersReducedMotion';

const DURATION_MS = 300;

interface Place {
  readonly left: number;
  readonly top: number;
}

/** Animates rows from their previous to their current places, and fades added and removed ones. */
export class RowMotion {
  private places: Map<string, Place> | null = null;
  private readonly leaving = new WeakMap<Element, Animation>();
  /** Whether the user has dragged the rows to their new places, so that they need no animation. */
  isSorted = false;

  update(list: Element, onGone: (id: string) => void) {
    const duration = prefersReducedMotion() ? 0 : DURATION_MS;
    const last = this.places;
    const places = new Map<string, Place>();
    let isAnyMoving = false;
    const arrived: HTMLElement[] = [];
    for (const row of list.children as HTMLCollectionOf<HTMLElement>) {
      const id = row.dataset.id ?? '';
      // Unlike `getBoundingClientRect()`, these ignore scrolling and running animations.
      const place = { left: row.offsetLeft, top: row.offsetTop };
      const before = last?.get(id);
      places.set(id, place);
      if (row.inert) {
        this.fadeOut(row, duration, () => onGone(id));
        continue;
      }
      this.fadeBack(row);
      if (last && !before) arrived.push(row);
      else if (before && !this.isSorted) {
        const [x, y] = [before.left - place.left, before.top - place.top];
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
    for (const row of arrived) {
      row.animate({ opacity: [0, 1] }, { duration, delay, fill: 'backwards' });
    }
    this.places = places;
    this.isSorted = false;
  }

  private fadeOut(row: Element, duration: number, onGone: () => void) {
    if (this.leaving.has(row)) return;
    const fading = row.animate({ opacity: 0 }, { duration, fill: 'forwards' });
    fading.onfinish = onGone;
    this.leaving.set(row, fading);
  }

  /** Fades a row in again, from its current opacity, if it returns before it has disappeared. */
  private fadeBack(row: Element) {
    const fading = this.leaving.get(row);
    if (!fading) return;
    this.leaving.delete(row);
    fading.onfinish = () => fading.cancel();
    fading.reverse();
  }
}
