import { CHART, candleLines } from './candleLines';
import { drawing, element } from './elements';
import type { SentCandle, TickerPayload, WindowSymbol } from './protocol';

/** One pair. It stays the same element while its price moves: a tap would miss a new one. */
export class Row {
  readonly element: HTMLElement;
  private readonly price = element('span', 'price', '--');
  private readonly worth = element('span', 'worth');
  private readonly change = element('span', 'change', '--');
  private readonly chart = element('span', 'chart');

  constructor({ symbol, type, base, quote }: WindowSymbol, label: string, onClick: () => void) {
    const quoted = element('small', '', type === 'spot' ? `/${quote}` : symbol.slice(base.length));
    const isNamed = type === 'spot' || symbol.startsWith(base);
    const name = element('bdi', 'name', isNamed ? base : symbol, isNamed && quoted);
    const button = element(
      'button',
      'row',
      element('span', 'title', name, label && element('small', 'interval', label)),
      element('span', 'figures', this.price, element('span', 'second', this.worth, this.change)),
      this.chart,
    );
    button.type = 'button';
    button.addEventListener('click', onClick);
    this.element = element('li', '', button);
  }

  show({ price, fiatValue, rose, priceColor, roseColor, candles }: TickerPayload) {
    this.price.textContent = price;
    this.price.style.color = priceColor;
    this.worth.textContent = fiatValue;
    this.change.textContent = rose;
    this.change.style.color = roseColor;
    if (candles) this.showCandles(candles);
  }

  showCandles(candles: readonly SentCandle[]) {
    if (candles.length > 0) this.chart.replaceChildren(drawing(CHART, candleLines(candles)));
  }
}
