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
const MAX_TAP_MOVEMENT_PX = 4;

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
  readonly onTitleChange: (symbol: string) => void;
}

/**
 * Name of the symbol. A tap opens the symbol picker, swiping up or down changes to the next or
 * previous symbol.
 */
export function SymbolTitle({ market, symbol, quote, onTitleChange }: SymbolTitleProps) {
  const symbols = useNeighbourSymbols({ market, symbol });
  const wheel = useRef<HTMLButtonElement>(null);
  const { position, touchHandlers } = useSymbolWheel({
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

  const pressedY = useRef(0);
  const choose = async ({ clientY, detail }: MouseEvent) => {
    // `detail` is 0 for clicks by keyboard, which have no position.
    if (detail > 0 && Math.abs(clientY - pressedY.current) >= MAX_TAP_MOVEMENT_PX) return;
    const pick = await chooseSymbol({ market, symbol, quote, offersTrading: true });
    if (pick) showSymbol(pick);
  };

  const middleRow = Math.round(position);
  // At rest, only one name is rendered. A longer one next to it would push the arrow away.
  const rowsInView =
    middleRow === position ? [middleRow] : [Math.floor(position), Math.ceil(position)];
  const visibleRows = symbols.includes(symbol) ? rowsInView : [];
  const titleSymbol = (visibleRows.length > 0 && symbols[middleRow]) || symbol;
  useLayoutEffect(() => onTitleChange(titleSymbol), [titleSymbol, onTitleChange]);
  return (
    <h1 className="min-w-0">
      <PressableSurface
        ref={wheel}
        aria-haspopup="dialog"
        onClick={choose}
        onPointerDownCapture={({ clientY }: PointerEvent) => {
          pressedY.current = clientY;
        }}
        {...touchHandlers}
        className="flex h-11 max-w-full touch-none items-center gap-1 overflow-clip rounded-lg px-1 [mask-image:linear-gradient(transparent,#000_25%_75%,transparent)]"
      >
        <span className="grid min-w-0 grid-cols-[minmax(0,auto)] *:col-start-1 *:row-start-1 *:min-w-0 *:justify-center">
          {visibleRows.length === 0 && (
            <SymbolName badges market={market} symbol={symbol} className="text-18" />
          )}
          {visibleRows.map((row) => (
            <span
              key={row}
              aria-hidden={row !== middleRow}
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

const FIRST_COINS = ['BTC', 'ETH'];

const rankOf = (symbol: string) => {
  const index = FIRST_COINS.findIndex((coin) => symbol.startsWith(coin));
  return index === -1 ? FIRST_COINS.length : index;
};

const sortForWheel = (symbols: readonly string[]): string[] =>
  symbols.toSorted(
    (first, second) =>
      rankOf(first) - rankOf(second) || (first < second ? -1 : Number(first > second)),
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
    (neighbour) =>
      neighbour.quote === quote && (neighbour.openTime <= now || neighbour.symbol === symbol),
  );
  return sortForWheel(neighbours.map((neighbour) => neighbour.symbol));
}
