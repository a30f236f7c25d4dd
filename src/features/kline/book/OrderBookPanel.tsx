/*
 * Puts the controls of an order book above its table. The price step comes from a hook tied to the
 * symbol, while the choice of sides sits in a store at module level, so it outlives the panel when
 * the user changes tab or symbol. Both flow down into the table, and the side buttons write
 * straight to the store, which renders the panel again.
 */
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { SymbolRef } from '@/data/markets';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { type BookSides, DepthStepButton, OrderBookTable, useDepthStep } from '@/views/trade';

const MAX_ROWS = 40;

/** Applies to all symbols, until the app is restarted. */
const selectedSides = createStore<BookSides>(() => 'both');

/** Live order book, grouped by the price step that the user chooses. */
export function OrderBookPanel(symbolRef: SymbolRef) {
  // The whole result is spread into the step button, while the table takes just `step`, so both
  // work from the same value.
  const depthStep = useDepthStep(symbolRef);
  const sides = useStore(selectedSides);
  return (
    <div className="pt-2 pb-4">
      <div className="flex h-8 items-center justify-between">
        <BookSideButtons selected={sides} />
        <div className="flex w-24">
          <DepthStepButton {...depthStep} />
        </div>
      </div>
      <OrderBookTable {...symbolRef} step={depthStep.step} sides={sides} rows={MAX_ROWS} />
    </div>
  );
}

/**
 * The order here is the order on screen. `as const` keeps each `sides` a literal, which the
 * store's type demands.
 */
const BUTTONS = [
  { sides: 'both', text: 'market_bothSides' },
  { sides: 'asks', text: 'market_askSide' },
  { sides: 'bids', text: 'market_bidSide' },
] as const;

const bar = (isDisplayed: boolean, colour: string) =>
  `h-1.5 w-3.5 rounded-xs ${isDisplayed ? colour : 'bg-fill-strong'}`;

/** The icons show which sides of the book each button displays. */
function BookSideButtons({ selected }: { readonly selected: BookSides }) {
  const t = useText();
  // 'both' matches either side, so its icon has two coloured bars; 'bids' colours just the lower
  // one.
  const shows = (button: BookSides, side: BookSides) => button === 'both' || button === side;
  // The state is a bare string, not an object, so a press replaces it whole, which is what `true`
  // asks of `setState`.
  return (
    <div className="flex gap-3">
      {BUTTONS.map(({ sides, text }) => (
        <ChoiceButton
          key={sides}
          aria-label={t(text)}
          selected={sides === selected}
          onClick={() => selectedSides.setState(sides, true)}
          className="touch-target grid size-6 place-content-center gap-0.5 rounded border"
        >
          <span className={bar(shows(sides, 'asks'), 'bg-fall')} />
          <span className={bar(shows(sides, 'bids'), 'bg-rise')} />
        </ChoiceButton>
      ))}
    </div>
  );
}
