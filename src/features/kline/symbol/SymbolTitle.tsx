import { ChevronDown } from 'lucide-react';
import { type MouseEvent, type PointerEvent, useLayoutEffect, useRef } from 'react';
import { type Listed, quoteCoinOf, recordBrowse } from '@/data/markets';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { chooseSymbol, SymbolName } from '@/views/market';
import { showSymbol } from './showSymbol';
import { useNeighbourSymbols } from './useNeighbourSymbols';
import { ROW, useSymbolWheel } from './useSymbolWheel';

/** A finger that moves further turns the wheel. */
const TAP = 4;

interface SymbolTitleProps extends Listed {
  /** Where the symbol was found: there others are looked for too. */
  readonly quote: string;
  /** Told which symbol the title names: while the wheel turns, the page is still about another. */
  readonly onNamed: (symbol: string) => void;
}

/** A tap lets the user choose another symbol, a push up or down turns to the next one. */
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
    // A click without a pointer comes from the keyboard.
    if (detail > 0 && Math.abs(clientY - pressedAt.current) >= TAP) return;
    const pick = await chooseSymbol({ market, symbol, quote });
    if (pick) showSymbol(pick);
  };

  const middle = Math.round(position);
  // At rest the name stands alone: a longer one beside it would push the arrow away.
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
        <span className="grid min-w-0 *:col-start-1 *:row-start-1 *:justify-center">
          {shown.length === 0 && (
            <SymbolName badges market={market} symbol={symbol} className="text-18" />
          )}
          {shown.map((row) => (
            <span
              key={row}
              aria-hidden={row !== middle}
              style={{ translate: `0 ${(row - position) * ROW}px` }}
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
