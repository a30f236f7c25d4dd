import { ChevronDown } from 'lucide-react';
import { type MouseEvent, type PointerEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  type MarketSymbol,
  quoteCoinOf,
  recordBrowse,
  type SymbolRef,
  useSymbolTable,
} from '@/data/markets';
import { updateTopPage } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { chooseSymbol, SymbolName, type SymbolPick } from '@/views/markets';
import { SYMBOL_ROW_PX, useSymbolWheel } from './useSymbolWheel';

/** Maximum movement of a tap, in pixels. A longer movement turns the wheel. */
const TAP = 4;

interface SymbolTitleProps extends SymbolRef {
  /**
   * Quote coin of the list in which the user found the symbol. The symbol picker starts with the
   * same list.
   */
  readonly quote: string;
  /**
   * Called with the symbol in the title. While the wheel turns, the page still shows the previous
   * one.
   */
  readonly onNamed: (symbol: string) => void;
}

/**
 * Name of the symbol. A tap opens the symbol picker, swiping up or down changes to the next or
 * previous symbol.
 */
export function SymbolTitle({ market, symbol, quote, onNamed }: SymbolTitleProps) {
  const symbols = useNeighbourSymbols({ market, symbol });
  const wheel = useRef<HTMLButtonElement>(null);
  const { position, finger } = useSymbolWheel({
    wheel,
    count: symbols.length,
    index: Math.max(symbols.indexOf(symbol), 0),
    onChoose(row) {
      const next = symbols[row];
      if (!next || next === symbol) return;
      const pick = { market, symbol: next, quote: quoteCoinOf(market, next), tag: '' };
      recordBrowse({ ...pick, symbolType: market });
      showSymbol(pick);
    },
  });

  const pressedAt = useRef(0);
  const choose = async ({ clientY, detail }: MouseEvent) => {
    // `detail` is 0 for clicks by keyboard, which have no position.
    if (detail > 0 && Math.abs(clientY - pressedAt.current) >= TAP) return;
    const pick = await chooseSymbol({ market, symbol, quote, offersTrading: true });
    if (pick) showSymbol(pick);
  };

  const middle = Math.round(position);
  // At rest, only one name is rendered. A longer one next to it would push the arrow away.
  const inView = middle === position ? [middle] : [Math.floor(position), Math.ceil(position)];
  const shown = symbols.includes(symbol) ? inView : [];
  const named = (shown.length > 0 && symbols[middle]) || symbol;
  useLayoutEffect(() => onNamed(named), [named, onNamed]);
  return (
    <h1 className="min-w-0">
      <PressableSurface
        ref={wheel}
        aria-haspopup="dialog"
        onClick={choose}
        onPointerDownCapture={({ clientY }: PointerEvent) => {
          pressedAt.current = clientY;
        }}
        {...finger}
        className="flex h-11 max-w-full touch-none items-center gap-1 overflow-clip rounded-lg px-1 [mask-image:linear-gradient(transparent,#000_25%_75%,transparent)]"
      >
        <span className="grid min-w-0 grid-cols-[minmax(0,auto)] *:col-start-1 *:row-start-1 *:min-w-0 *:justify-center">
          {shown.length === 0 && (
            <SymbolName badges market={market} symbol={symbol} className="text-18" />
          )}
          {shown.map((row) => (
            <span
              key={row}
              aria-hidden={row !== middle}
              style={{ translate: `0 ${(row - position) * SYMBOL_ROW_PX}px` }}
            >
              {symbols[row] && (
                <SymbolName badges market={market} symbol={symbols[row]} className="text-18" />
              )}
            </span>
          ))}
        </span>
        <Icon icon={ChevronDown} size={18} className="text-tertiary" />
      </PressableSurface>
    </h1>
  );
}

/** Shows another symbol, of either market, on the same page. */
const showSymbol = ({ market, ...pick }: SymbolPick) => updateTopPage(`/coinKline/${market}`, pick);

const FIRST = ['BTC', 'ETH'];

const rankOf = (symbol: string) => {
  const place = FIRST.findIndex((coin) => symbol.startsWith(coin));
  return place === -1 ? FIRST.length : place;
};

const inWheelOrder = (symbols: readonly string[]): string[] =>
  symbols.toSorted(
    (one, other) => rankOf(one) - rankOf(other) || (one < other ? -1 : Number(one > other)),
  );

/**
 * Returns the symbols with the same quote coin that are open for trading: BTC and ETH first, then
 * by name.
 */
function useNeighbourSymbols({ market, symbol }: SymbolRef): readonly string[] {
  const bySymbol: ReadonlyMap<string, MarketSymbol> = useSymbolTable(
    market,
    (table) => table.bySymbol,
  );
  const quote = quoteCoinOf(market, symbol);
  // Read only once. If the time changed, the list would be sorted again in every frame. Symbols
  // that open meanwhile are missing until the page is reopened.
  const [now] = useState(serverNowMs);
  const neighbours = [...bySymbol.values()].filter(
    (known) => known.quote === quote && (known.openTime <= now || known.symbol === symbol),
  );
  return inWheelOrder(neighbours.map((known) => known.symbol));
}
