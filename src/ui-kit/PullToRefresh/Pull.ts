/** So far down the content rests while it is refreshed; a finger that has drawn it so far may let go. */
export const PULL_DISTANCE = 56;
/** The further it is drawn, the harder it goes: it never gets below this. */
const FURTHEST = 160;

export interface Point {
  readonly clientX: number;
  readonly clientY: number;
}

/** Nothing between the finger and the list's own top may want the movement for itself. */
function isAtTop(target: EventTarget | null, scroller: Element): boolean {
  for (let at = target; at instanceof Element; at = at.parentElement) {
    if (at.scrollTop > 0 || /none|pan-x/.test(getComputedStyle(at).touchAction)) return false;
    if (at === scroller) return true;
  }
  return false;
}

/** One finger, or the mouse, from the moment it comes down at the top of a list. */
export class Pull {
  private begun = false;
  distance = 0;

  private constructor(private readonly start: Point) {}

  static begin(start: Point, target: EventTarget | null, scroller: Element): Pull | null {
    return isAtTop(target, scroller) ? new Pull(start) : null;
  }

  /** Answers whether this is a pull: its first direction decides. */
  follow({ clientX, clientY }: Point): boolean {
    const down = clientY - this.start.clientY;
    if (!this.begun && down <= Math.abs(clientX - this.start.clientX)) return false;
    this.begun = true;
    const way = Math.max(down, 0);
    this.distance = (way * FURTHEST) / (way + FURTHEST);
    return true;
  }
}
