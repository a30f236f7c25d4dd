/*
 * Lets the user tick search results as a draft and applies the difference to the floating window
 * on saving. Cancelling closes the page without writing anything.
 */
import { useState } from 'react';
import {
  addWindowSymbol,
  removeWindowSymbol,
  useWindowSymbols,
  windowSymbolKey,
} from '@/data/floatingWindow';
import type { SymbolRef } from '@/data/markets';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchBar } from '@/ui-kit/SearchField/SearchBar';
import { FoundSymbols } from '../picker/FoundSymbols';

/**
 * Symbols are compared by this key because equal ones are often different objects, for example one
 * from the window's list and one from a search row.
 */
const keyOfSymbol = ({ market, symbol }: SymbolRef) => windowSymbolKey({ type: market, symbol });

/** Search in both markets, to add symbols to the floating window or remove them. */
export function AddSymbolsScreen() {
  const t = useText();
  const { close } = usePage();
  const [text, setText] = useState('');
  const windowSymbols = useWindowSymbols().map(({ type, symbol }) => ({ market: type, symbol }));
  // Keeps the list from the first render. Later changes to the window don't move the baseline that
  // `save` compares with.
  const [initial] = useState<readonly SymbolRef[]>(windowSymbols);
  // Kept here and not in the results, so ticks survive a new or cleared keyword.
  const [ticked, setTicked] = useState(initial);

  const includesSymbol = (symbols: readonly SymbolRef[], symbol: SymbolRef) =>
    symbols.some((listed) => keyOfSymbol(listed) === keyOfSymbol(symbol));
  const toggle = (toggled: SymbolRef) =>
    setTicked(
      includesSymbol(ticked, toggled)
        ? ticked.filter((other) => keyOfSymbol(other) !== keyOfSymbol(toggled))
        : [...ticked, toggled],
    );
  const save = () => {
    // If A and B were listed and B and C are ticked, this removes A, the next loop adds C, and B
    // isn't touched.
    for (const symbol of initial) if (!includesSymbol(ticked, symbol)) removeWindowSymbol(symbol);
    for (const symbol of ticked) if (!includesSymbol(initial, symbol)) addWindowSymbol(symbol);
    close();
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<SearchBar autoFocus value={text} onChange={setText} onCancel={() => close()} />}
      footer={<Button label={t('market_save')} onClick={save} />}
    >
      <h1 className="sr-only">{t('common_homeSearch')}</h1>
      {text.trim() !== '' && (
        <FoundSymbols
          keyword={text.trim()}
          isTicked={(symbol) => includesSymbol(ticked, symbol)}
          onToggle={toggle}
        />
      )}
    </PageFrame>
  );
}
