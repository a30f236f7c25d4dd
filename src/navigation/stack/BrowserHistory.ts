import { list, record, text } from '@/lib/read';
import { errorText, log } from '@/platform/log';
import { isBackTaken, pressBack, SECOND_PRESS_MS } from '../pressBack';
import { addressOf, type Place, placeOf } from './address';
import { openPage, type Page, reopenPage } from './Page';
import { changePages, pageStack, stackedPages } from './pageStack';

/** A page as the history knows it. The browser itself is given the address only. */
interface Visit {
  readonly visit: string;
  readonly place: Place;
}

const readState = record({
  pages: list(record({ visit: text, address: text })),
  entries: list(text),
});

interface Entry {
  readonly visits: readonly Visit[];
  /** What the browser calls those below it. */
  readonly entries: readonly string[];
}

function readEntry(state: unknown): Entry | null {
  try {
    const { pages, entries } = readState(state);
    return {
      visits: pages.map(({ visit, address }) => ({ visit, place: placeOf(address) })),
      entries,
    };
  } catch {
    return null;
  }
}

/** After a reload of the sign-in page, the guest still gets where they were going. */
const visitOf = (page: Page): Visit => ({
  visit: page.visit,
  place: page.continueTo?.place ?? page,
});

const isSameAddress = (one: Place, other: Place | undefined) =>
  one === other || (other !== undefined && addressOf(one) === addressOf(other));

/** Whoever gave up sooner would take an arrival on a busy phone for the user's way back, and close a page. */
const TRAVEL_MS = 5_000;

/** Shows the app its own entries. Browsers that can't drop none of them before those of other sites. */
const ownEntries: Navigation | undefined = globalThis.navigation;

/**
 * Keeps the browser's history in step with the pages, so that its back and forward buttons, the
 * phone's back gesture and a reload do what they do everywhere. The history has one entry for each
 * page, which names all pages up to it, and one more below the first page: arriving there is how a
 * back press on the first page is noticed.
 */
export class BrowserHistory {
  /** The entries that are known, ahead of the present one too. */
  private trail: readonly Visit[] = [];
  /** How many pages the present entry names. */
  private position = 0;
  /** What the browser calls the entries: the one that names two pages is the third. */
  private entries: readonly string[] = [];
  /** Set while the browser is on its way to another entry, which it does in its own time. */
  private travelling: ReturnType<typeof setTimeout> | undefined;
  /** Until the time for a second press on the first page is over. */
  private waiting: ReturnType<typeof setTimeout> | undefined;

  /** `openAddress` gives the pages for an address that was typed or followed. */
  start(openAddress: (address: string) => readonly Page[]): () => void {
    const entry = readEntry(history.state);
    history.scrollRestoration = 'manual';
    if (entry?.visits.length) {
      this.arriveAt(entry);
      this.reopen(false);
      // Who has signed in meanwhile sees another page than the one that was left.
      if (stackedPages().length === this.position) this.write('replaceState');
    } else {
      const address = location.pathname + location.search;
      this.write('replaceState');
      changePages(openAddress(address), { animated: false });
    }
    this.follow();
    const unsubscribe = pageStack.subscribe(this.follow);
    addEventListener('popstate', this.onPopState);
    return () => {
      unsubscribe();
      removeEventListener('popstate', this.onPopState);
      clearTimeout(this.travelling);
      clearTimeout(this.waiting);
    };
  }

  /** Brings the history to the pages of the stack: back to the last entry they share, then on from there. */
  private readonly follow = (): void => {
    if (this.travelling !== undefined) return;
    const pages = stackedPages();
    const parting = pages.findIndex((page, index) => page.visit !== this.trail[index]?.visit);
    const shared = parting === -1 ? pages.length : parting;
    if (this.position !== shared) {
      this.travelTo(shared);
      return;
    }
    for (const page of pages.slice(shared)) {
      this.trail = [...this.trail.slice(0, this.position), visitOf(page)];
      this.position += 1;
      this.write('pushState');
    }
    this.noteAddresses(pages);
  };

  /**
   * A full history drops entries, ours too: the nearest one that is left then names the pages. Whoever
   * counted on the others would lead the user out to the site that he came from.
   */
  private travelTo(position: number): void {
    const way = this.entries.slice(position, Math.max(position + 1, this.position));
    const kept = ownEntries?.entries().map(({ key }) => key);
    const entry = way.find((key) => kept?.includes(key));
    if (kept && !entry) {
      this.position = position;
      this.write('replaceState');
      this.follow();
      return;
    }
    const travel = setTimeout(this.giveUpTravel, TRAVEL_MS);
    this.travelling = travel;
    // Whoever presses back meanwhile takes the browser elsewhere.
    const onEnd = () => this.travelling === travel && this.giveUpTravel();
    if (entry) ownEntries?.traverseTo(entry).finished?.catch(onEnd);
    else history.go(position - this.position);
  }

  /** A page can come to show something else without being a new visit. */
  private noteAddresses(pages: readonly Page[]) {
    const visits = pages.map(visitOf);
    const known = this.trail.slice(0, this.position);
    if (visits.every(({ place }, index) => isSameAddress(place, known[index]?.place))) return;
    this.trail = [...visits, ...this.trail.slice(this.position)];
    this.write('replaceState');
  }

  private write(method: 'pushState' | 'replaceState') {
    const pages = this.trail
      .slice(0, this.position)
      .map(({ visit, place }) => ({ visit, address: addressOf(place) }));
    try {
      const shown = stackedPages()[this.position - 1];
      const entries = pages.map((_, index) => this.entries[index] ?? '');
      history[method]({ pages, entries }, '', location.origin + (shown ? addressOf(shown) : '/'));
      this.noteEntry(entries);
    } catch (error) {
      log.warning(`The browser refused an address: ${errorText(error)}`);
    }
  }

  /** Entries can be gone, since browsers keep only so many: the present one then stands for the top page. */
  private readonly giveUpTravel = () => {
    clearTimeout(this.travelling);
    this.travelling = undefined;
    this.trail = stackedPages().map(visitOf);
    this.position = this.trail.length;
    this.write('replaceState');
  };

  private noteEntry(below: readonly string[]) {
    const present = ownEntries?.currentEntry?.key ?? '';
    this.entries = [...below, present, ...this.entries.slice(below.length + 1)];
  }

  private arriveAt({ visits, entries }: Entry) {
    this.position = visits.length;
    this.noteEntry(entries);
    const isKnown = visits.every(({ visit }, index) => visit === this.trail[index]?.visit);
    if (!isKnown) this.trail = visits;
  }

  private readonly onPopState = ({ state, hasUAVisualTransition }: PopStateEvent) => {
    const entry = readEntry(state);
    if (!entry) {
      // A link to a place within the page made an entry of its own.
      this.write('replaceState');
      return;
    }
    this.arriveAt(entry);
    if (this.travelling !== undefined) {
      clearTimeout(this.travelling);
      this.travelling = undefined;
      this.follow();
      return;
    }
    // The browser has already shown the page that it went to.
    const animated = !hasUAVisualTransition;
    const steps = entry.visits.length - stackedPages().length;
    if (steps === -1 || (steps < 0 && isBackTaken())) this.goBack(animated);
    else this.reopen(animated);
  };

  private goBack(animated: boolean) {
    const outcome = pressBack({ animated });
    if (outcome === 'leave') history.back();
    // Until then the browser itself leaves the app on the next press.
    if (outcome === 'asked' || outcome === 'leave') {
      clearTimeout(this.waiting);
      this.waiting = setTimeout(this.follow, SECOND_PRESS_MS);
    } else this.follow();
  }

  /** Shows the pages of the present entry, as many as can still be had. */
  private reopen(animated: boolean) {
    const open = stackedPages();
    const pages: Page[] = [];
    for (const { visit, place } of this.trail.slice(0, this.position)) {
      const page = open.find((other) => other.visit === visit) ?? reopenPage(place, visit);
      if (page) pages.push(page);
      if (page?.visit !== visit) break;
    }
    changePages(pages.length ? pages : [openPage({ location: '/main' })], { animated });
  }
}
