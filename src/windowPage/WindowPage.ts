/*
 * Holds the state of the floating window and draws all of it anew when its structure changes,
 * while new prices only change existing rows. The app's calls enter through `receive`; taps change
 * the page or the mode, tell the host and draw again. `start` has to come first: until then other
 * calls are ignored and nothing is drawn or reported. Tickers are kept apart from the rows, so a
 * rebuilt row shows its last price at once. An interval watches for silence, and every incoming
 * call ends it.
 */
import { callHost } from './callHost';
import { createHtmlElement, createIconButton } from './elements';
import type {
  TickerPayload,
  WindowCall,
  WindowEvents,
  WindowMode,
  WindowStart,
  WindowSymbol,
  WindowText,
} from './protocol';
import { Row } from './Row';

/**
 * Used both for the layout and for the size reported to the host, so that the two agree.
 */
const WIDTHS: Readonly<Record<WindowMode, number>> = { normal: 256, mini: 232, edge: 36 };
/**
 * Prices may not change for a while, so the window regularly checks whether the app still
 * responds.
 */
const CHECK_INTERVAL_MS = 2_000;
/**
 * Tested only at each check: after a last call at 0 s, the checks at 2 s and 4 s pass, and the
 * notice comes with a later one.
 */
const RESPONSE_TIMEOUT_MS = 6_000;

/**
 * Keeps the same symbol of two types apart, as in 'BTCUSDT_spot'.
 */
const keyOf = ({ symbol, type }: Pick<WindowSymbol, 'symbol' | 'type'>) => `${symbol}_${type}`;

/**
 * At the top level `parent` is the window itself.
 */
const isFramed = () => parent !== window;

/** Content of the floating window. Its host sets the position and size. */
export class WindowPage {
  private state: WindowStart | null = null;
  /**
   * Counts from 0. In normal mode it counts pages of `itemsPerPage` symbols, in mini mode single
   * symbols, so `changeMode` has to convert it.
   */
  private page = 0;
  /** Mode to return to when the window is unfolded. */
  private unfoldedMode: WindowMode = 'normal';
  private isLive = true;
  private receivedAt = performance.now();
  /**
   * Last ticker by `keyOf`, also for symbols that aren't on the current page.
   */
  private readonly tickers = new Map<string, TickerPayload>();
  /**
   * Rows of the list drawn last, by the same key as the tickers.
   */
  private rows = new Map<string, Row>();

  constructor(private readonly host: HTMLElement) {
    new ResizeObserver(() => this.reportSize()).observe(host);
    setInterval(() => this.requestConnectionState(), CHECK_INTERVAL_MS);
  }

  receive({ method, args }: WindowCall) {
    // Comes before the checks below, so a call that changes nothing still counts as a response.
    this.receivedAt = performance.now();
    if (method === 'start') {
      // A start replaces everything, so prices from before must not show up in the new rows.
      this.tickers.clear();
      this.page = 0;
      this.state = args;
      this.isLive = true;
    } else if (!this.state) return;
    else if (method === 'batchUpdateTickers') return this.showPrices(args.data);
    else if (method === 'updateConnection') {
      // Drawing replaces the buttons, so it's skipped when nothing has changed.
      if (this.isLive === args.isLive) return;
      this.isLive = args.isLive;
    } else if (method === 'updateConfig') this.state = { ...this.state, ...args };
    else {
      // The remaining method brings a list of symbols, which takes the place of a market card.
      this.state = { ...this.state, symbols: args.symbols, marketCard: false };
      this.page = args.currentPage;
    }
    this.render();
  }

  private requestConnectionState() {
    if (!this.state) return;
    // Sent even while the window is offline; otherwise the app wouldn't be asked again and the
    // notice could stay.
    callHost('checkConnection', null);
    if (!this.isLive || performance.now() - this.receivedAt < RESPONSE_TIMEOUT_MS) return;
    this.isLive = false;
    this.render();
  }

  private showPrices(payloads: readonly TickerPayload[]) {
    for (const payload of payloads) {
      const key = keyOf(payload);
      // Stored even without a row, so the price is there when the user turns to that page.
      this.tickers.set(key, payload);
      this.rows.get(key)?.show(payload);
    }
  }

  private reportSize() {
    if (!this.state) return;
    const isFolded = this.state.mode === 'edge';
    // Rounded up, so that a fraction of a pixel isn't cut off: 120.2 is reported as 121.
    const height = Math.ceil(this.host.getBoundingClientRect().height);
    callHost('resized', { width: WIDTHS[this.state.mode], height, isFolded });
  }

  /**
   * Doesn't draw: `createContent` calls it in the middle of drawing, and drawing from here would
   * start that over. Other callers draw afterwards.
   */
  private goToPage(page: number) {
    this.page = page;
    callHost('pageChanged', { page });
  }

  private changeMode(mode: WindowMode) {
    if (!this.state) return;
    const { itemsPerPage, mode: previousMode } = this.state;
    // Folding leaves `page` as it is, because unfolding returns to the same mode.
    if (mode === 'edge') this.unfoldedMode = previousMode;
    // Keep the first visible symbol in view.
    if (previousMode === 'normal' && mode === 'mini') this.goToPage(this.page * itemsPerPage);
    // The division is rounded down to the page that contains the symbol: symbol 4 at three per
    // page is on page 1.
    if (previousMode === 'mini' && mode === 'normal')
      this.goToPage(Math.floor(this.page / itemsPerPage));
    // Set only after the page has been converted, and before drawing, which reads the mode from
    // here.
    this.state = { ...this.state, mode };
    callHost('modeChanged', { mode });
    this.render();
  }

  private render() {
    if (!this.state) return;
    const { mode, opacity, isDark, isRightToLeft, riseColor, fallColor } = this.state;
    const root = document.documentElement;
    root.dir = isRightToLeft ? 'rtl' : 'ltr';
    root.dataset.colourScheme = isDark ? 'dark' : 'light';
    root.dataset.framed = String(isFramed());
    root.style.setProperty('--opacity', String(opacity));
    root.style.setProperty('--rise', riseColor);
    root.style.setProperty('--fall', fallColor);
    this.host.dataset.mode = mode;
    this.host.dataset.live = String(this.isLive);
    // Inside a frame the page sets no width of its own.
    this.host.style.width = isFramed() ? '' : `${WIDTHS[mode]}px`;
    this.host.replaceChildren(
      ...(mode === 'edge' ? [this.createUnfoldButton()] : this.createContent(this.state)),
    );
    // The height can be measured only once the new content is in place.
    this.reportSize();
  }

  private createUnfoldButton() {
    const label = this.text('unfold');
    return createIconButton({
      icon: 'unfold',
      label,
      // A window that started folded has no earlier mode and unfolds to 'normal'.
      onClick: () => this.changeMode(this.unfoldedMode),
    });
  }

  private createContent(state: WindowStart) {
    const { mode, symbols, itemsPerPage, addText, marketCard, timeLabel = '' } = state;
    const pageSize = mode === 'normal' ? itemsPerPage : 1;
    // An empty list still counts as one page, so page 0 stays valid. Seven symbols at three per
    // page give ceil(7 / 3) = 3.
    const pageCount = Math.max(1, Math.ceil(symbols.length / pageSize));
    // Also tell the app, which sends prices only for the current page of a long list.
    if (this.page >= pageCount) this.goToPage(pageCount - 1);
    // The last page may be shorter: page 2 of seven symbols takes slice(6, 9), which holds one.
    const visibleSymbols = symbols.slice(this.page * pageSize, (this.page + 1) * pageSize);
    return [
      this.createToolbar(state),
      !this.isLive && createHtmlElement('p', 'notice', this.text('offline')),
      this.createRows(visibleSymbols, marketCard ? timeLabel : ''),
      visibleSymbols.length === 0 &&
        createIconButton({
          icon: 'add',
          label: addText,
          showsLabel: true,
          onClick: () => this.openSettings({ adds: true }),
        }),
      pageCount > 1 && this.createPager(this.page, pageCount),
    ].filter((part) => part !== false);
  }

  private createRows(symbols: readonly WindowSymbol[], timeLabel: string) {
    // The candles belong to the single symbol of a market card, not to a list that replaces it.
    const candles = this.state?.marketCard && this.state.candles;
    this.rows = new Map(
      symbols.map((item) => {
        const { symbol, type } = item;
        const row = new Row(item, timeLabel, () => callHost('openSymbolDetail', { symbol, type }));
        const ticker = this.tickers.get(keyOf(item));
        if (candles) row.showCandles(candles);
        // Comes after the candles of the market card, so that candles in the ticker replace them.
        if (ticker) row.show(ticker);
        return [keyOf(item), row];
      }),
    );
    return createHtmlElement('ul', 'rows', ...[...this.rows.values()].map((row) => row.element));
  }

  /**
   * An empty list has its add button in the content instead, and a market card has no switch
   * between one and several symbols.
   */
  private createToolbar({ mode, addText, marketCard, symbols }: WindowStart) {
    const change = (icon: 'one' | 'several' | 'fold', next: WindowMode) =>
      createIconButton({ icon, label: this.text(icon), onClick: () => this.changeMode(next) });
    const add = { icon: 'add', label: addText, showsLabel: true } as const;
    return createHtmlElement(
      'header',
      'tools',
      symbols.length > 0 &&
        createIconButton({ ...add, onClick: () => this.openSettings({ adds: true }) }),
      createHtmlElement('span', 'gap'),
      createIconButton({
        icon: 'settings',
        label: this.text('settings'),
        onClick: () => this.openSettings({ adds: false }),
      }),
      !marketCard && (mode === 'normal' ? change('one', 'mini') : change('several', 'normal')),
      change('fold', 'edge'),
      createIconButton({
        icon: 'close',
        label: this.text('close'),
        onClick: () => callHost('closed', null),
      }),
    );
  }

  private createPager(page: number, pageCount: number) {
    // A target outside the list disables its button: on page 0 'previous' would lead to -1, on
    // page 2 of 3 'next' to 3.
    const turn = (icon: 'previous' | 'next', target: number) =>
      createIconButton({
        icon,
        label: this.text(icon),
        disabled: target < 0 || target >= pageCount,
        onClick: () => {
          this.goToPage(target);
          // `goToPage` only stores and reports the page, so the new rows have to be drawn here.
          this.render();
        },
      });
    return createHtmlElement(
      'nav',
      'pager',
      turn('previous', page - 1),
      createHtmlElement('span', 'place', `${page + 1} / ${pageCount}`),
      turn('next', page + 1),
    );
  }

  private openSettings(args: WindowEvents['openOverlaySettings']) {
    callHost('openOverlaySettings', args);
  }

  private text(name: WindowText): string {
    return this.state?.texts[name] ?? '';
  }
}
