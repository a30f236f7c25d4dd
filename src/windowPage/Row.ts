/*
 * Builds the list item of one symbol once and then writes new values into it. The constructor puts
 * the elements held in the fields into a button, and `show` and `showCandles` change only those
 * elements, so the button and its click listener stay in place.
 */
import { CHART_SIZE, candleLines } from './candleLines';
import { createHtmlElement, createSvg } from './elements';
import type { TickerPayload, WindowCandle, WindowSymbol } from './protocol';

/**
 * Row of one symbol. New prices change its element instead of replacing it: otherwise a tap could
 * miss the button.
 */
export class Row {
  readonly element: HTMLElement;
  private readonly price = createHtmlElement('span', 'price', '--');
  private readonly fiatValue = createHtmlElement('span', 'fiat-value');
  private readonly change = createHtmlElement('span', 'change', '--');
  private readonly chart = createHtmlElement('span', 'chart');

  constructor({ symbol, type, base, quote }: WindowSymbol, interval: string, onClick: () => void) {
    // A spot pair with the quote USDT gives '/USDT'. For other types the rest of the symbol after
    // the base is used: 'BTCUSDT' with the base 'BTC' gives 'USDT'.
    const quoteElement = createHtmlElement(
      'small',
      '',
      type === 'spot' ? `/${quote}` : symbol.slice(base.length),
    );
    // If another type's symbol doesn't begin with its base, cutting by length would give a wrong
    // rest, so the whole symbol is the name.
    const startsWithBase = type === 'spot' || symbol.startsWith(base);
    const name = createHtmlElement(
      'bdi',
      'name',
      startsWithBase ? base : symbol,
      startsWithBase && quoteElement,
    );
    const button = createHtmlElement(
      'button',
      'row',
      createHtmlElement(
        'span',
        'title',
        name,
        interval && createHtmlElement('small', 'interval', interval),
      ),
      createHtmlElement(
        'span',
        'figures',
        this.price,
        createHtmlElement('span', 'second', this.fiatValue, this.change),
      ),
      this.chart,
    );
    button.type = 'button';
    button.addEventListener('click', onClick);
    this.element = createHtmlElement('li', '', button);
  }

  /**
   * Prices may come without candles; the chart drawn before then stays.
   */
  show({ price, fiatValue, rose, priceColor, roseColor, candles }: TickerPayload) {
    this.price.textContent = price;
    this.price.style.color = priceColor;
    this.fiatValue.textContent = fiatValue;
    this.change.textContent = rose;
    this.change.style.color = roseColor;
    if (candles) this.showCandles(candles);
  }

  showCandles(candles: readonly WindowCandle[]) {
    // An empty list keeps the last chart. Otherwise the new drawing replaces the old one, so they
    // don't pile up.
    if (candles.length > 0) this.chart.replaceChildren(createSvg(CHART_SIZE, candleLines(candles)));
  }
}
