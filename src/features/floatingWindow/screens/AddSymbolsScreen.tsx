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

const keyOfListed = ({ market, symbol }: SymbolRef) => windowSymbolKey({ type: market, symbol });

/** Search in both markets, to add symbols to the floating window or remove them. */
export function AddSymbolsScreen() {
  const t = useText();
  const { close } = usePage();
  const [text, setText] = useState('');
  const listed = useWindowSymbols().map(({ type, symbol }) => ({ market: type, symbol }));
  const [before] = useState<readonly SymbolRef[]>(listed);
  const [ticked, setTicked] = useState(before);

  const isAmong = (symbols: readonly SymbolRef[], wanted: SymbolRef) =>
    symbols.some((one) => keyOfListed(one) === keyOfListed(wanted));
  const toggle = (one: SymbolRef) =>
    setTicked(
      isAmong(ticked, one)
        ? ticked.filter((other) => keyOfListed(other) !== keyOfListed(one))
        : [...ticked, one],
    );
  const save = () => {
    for (const one of before) if (!isAmong(ticked, one)) removeWindowSymbol(one);
    for (const one of ticked) if (!isAmong(before, one)) addWindowSymbol(one);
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
          isTicked={(one) => isAmong(ticked, one)}
          onToggle={toggle}
        />
      )}
    </PageFrame>
  );
}
