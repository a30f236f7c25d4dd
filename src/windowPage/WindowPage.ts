import { callHost } from './callHost';
import { createHtmlElement, createIconButton } from './elements';
import type {
  TickerPayload,
  WindowCall,
  WindowMode,
  WindowStart,
  WindowSymbol,
  WindowText,
} from './protocol';
import { Row } from './Row';

const WIDTHS: Readonly<Record<WindowMode, number>> = { normal: 256, mini: 232, edge: 36 };
/**
 * Prices may not change for a while, so the window regularly asks the app whether they are live.
 */
const QUESTION_MS = 2_000;
const PATIENCE_MS = 6_000;

const keyOf = ({ symbol, type }: Pick<WindowSymbol, 'symbol' | 'type'>) => `${symbol}_${type}`;

const isFramed = () => parent !== window;

/** Content of the floating window. Whatever contains the window sets its position and size. */
export class WindowPage {
  private shown: WindowStart | null = null;
  private page = 0;
  /** Mode to return to when the window is unfolded. */
  private unfolded: WindowMode = 'normal';
  private isLive = true;
  private receivedAt = performance.now();
  private readonly tickers = new Map<string, TickerPayload>();
  private rows = new Map<string, Row>();

  constructor(private readonly host: HTMLElement) {
    new ResizeObserver(() => this.tellSize()).observe(host);
    setInterval(() => this.askIfLive(), QUESTION_MS);
  }

  receive({ method, args }: WindowCall) {
    this.receivedAt = performance.now();
    if (method === 'start') {
      this.tickers.clear();
      this.page = 0;
      this.shown = args;
      this.isLive = true;
    } else if (!this.shown) return;
    else if (method === 'batchUpdateTickers') return this.showPrices(args.data);
    else if (method === 'updateConnection') {
      if (this.isLive === args.isLive) return;
      this.isLive = args.isLive;
    } else if (method === 'updateConfig') this.shown = { ...this.shown, ...args };
    else {
      this.shown = { ...this.shown, symbols: args.symbols, marketCard: false };
      this.page = args.currentPage;
    }
    this.draw();
  }

  private askIfLive() {
    if (!this.shown) return;
    callHost('checkConnection', null);
    if (!this.isLive || performance.now() - this.receivedAt < PATIENCE_MS) return;
    this.isLive = false;
    this.draw();
  }

  private showPrices(payloads: readonly TickerPayload[]) {
    for (const payload of payloads) {
      const key = keyOf(payload);
      this.tickers.set(key, payload);
      this.rows.get(key)?.show(payload);
    }
  }

  private tellSize() {
    if (!this.shown) return;
    const isFolded = this.shown.mode === 'edge';
    const height = Math.ceil(this.host.getBoundingClientRect().height);
    callHost('resized', { width: WIDTHS[this.shown.mode], height, isFolded });
  }

  private turnTo(page: number) {
    this.page = page;
    callHost('pageChanged', { page });
  }

  private changeMode(mode: WindowMode) {
    if (!this.shown) return;
    const { itemsPerPage, mode: before } = this.shown;
    if (mode === 'edge') this.unfolded = before;
    // Keep the first visible pair in view.
    if (before === 'normal' && mode === 'mini') this.turnTo(this.page * itemsPerPage);
    if (before === 'mini' && mode === 'normal') this.turnTo(Math.floor(this.page / itemsPerPage));
    this.shown = { ...this.shown, mode };
    callHost('modeChanged', { mode });
    this.draw();
  }

  private draw() {
    if (!this.shown) return;
    const { mode, opacity, isDark, isRightToLeft, riseColor, fallColor } = this.shown;
    const page = document.documentElement;
    page.dir = isRightToLeft ? 'rtl' : 'ltr';
    page.dataset.look = isDark ? 'dark' : 'light';
    page.dataset.framed = String(isFramed());
    page.style.setProperty('--opacity', String(opacity));
    page.style.setProperty('--rise', riseColor);
    page.style.setProperty('--fall', fallColor);
    this.host.dataset.mode = mode;
    this.host.dataset.live = String(this.isLive);
    this.host.style.width = isFramed() ? '' : `${WIDTHS[mode]}px`;
    this.host.replaceChildren(...(mode === 'edge' ? [this.handle()] : this.content(this.shown)));
    this.tellSize();
  }

  private handle() {
    const label = this.text('unfold');
    return createIconButton({
      icon: 'unfold',
      label,
      onClick: () => this.changeMode(this.unfolded),
    });
  }

  private content(shown: WindowStart) {
    const { mode, symbols, itemsPerPage, addText, marketCard } = shown;
    const size = mode === 'normal' ? itemsPerPage : 1;
    const pages = Math.max(1, Math.ceil(symbols.length / size));
    const page = Math.min(this.page, pages - 1);
    const inView = symbols.slice(page * size, (page + 1) * size);
    return [
      this.tools(shown),
      !this.isLive && createHtmlElement('p', 'notice', this.text('offline')),
      this.list(inView, (marketCard && shown.timeLabel) || ''),
      inView.length === 0 &&
        createIconButton({
          icon: 'add',
          label: addText,
          shows: true,
          onClick: () => this.openSettings(true),
        }),
      pages > 1 && this.pager(page, pages),
    ].filter((part) => part !== false);
  }

  private list(symbols: readonly WindowSymbol[], timeLabel: string) {
    // The candles belong to the card, not to a list that replaces it.
    const candles = this.shown?.marketCard && this.shown.candles;
    this.rows = new Map(
      symbols.map((item) => {
        const { symbol, type } = item;
        const row = new Row(item, timeLabel, () => callHost('openSymbolDetail', { symbol, type }));
        const known = this.tickers.get(keyOf(item));
        if (candles) row.showCandles(candles);
        if (known) row.show(known);
        return [keyOf(item), row];
      }),
    );
    return createHtmlElement('ul', 'rows', ...[...this.rows.values()].map((row) => row.element));
  }

  private tools({ mode, addText, marketCard, symbols }: WindowStart) {
    const change = (icon: 'one' | 'several' | 'fold', next: WindowMode) =>
      createIconButton({ icon, label: this.text(icon), onClick: () => this.changeMode(next) });
    const add = { icon: 'add', label: addText, shows: true } as const;
    return createHtmlElement(
      'header',
      'tools',
      symbols.length > 0 && createIconButton({ ...add, onClick: () => this.openSettings(true) }),
      createHtmlElement('span', 'gap'),
      createIconButton({
        icon: 'settings',
        label: this.text('settings'),
        onClick: () => this.openSettings(false),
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

  private pager(page: number, pages: number) {
    const turn = (icon: 'previous' | 'next', to: number) =>
      createIconButton({
        icon,
        label: this.text(icon),
        disabled: to < 0 || to >= pages,
        onClick: () => {
          this.turnTo(to);
          this.draw();
        },
      });
    return createHtmlElement(
      'nav',
      'pager',
      turn('previous', page - 1),
      createHtmlElement('span', 'place', `${page + 1} / ${pages}`),
      turn('next', page + 1),
    );
  }

  private openSettings(adds: boolean) {
    callHost('openOverlaySettings', { adds });
  }

  private text(name: WindowText): string {
    return this.shown?.texts[name] ?? '';
  }
}
