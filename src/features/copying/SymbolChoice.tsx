/*
 * Lets the user pick contracts from a searchable grid, with a count and a box to select all. The
 * selection belongs to the parent: each press passes a complete new list to `onChange`, and only
 * the search text is kept here.
 */
import { useState } from 'react';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { SearchField } from '@/ui-kit/SearchField/SearchField';

interface SymbolChoiceProps {
  readonly symbols: readonly string[];
  readonly selected: readonly string[];
  readonly onChange: (selected: readonly string[]) => void;
}

/**
 * Split off for display only, so `BTCUSDT` appears as BTC with a paler USDT. Keys, selection and
 * search use the full symbol, so a search for "usdt" finds each contract that ends in it.
 */
const QUOTE = 'USDT';

/**
 * Grid to select contracts. Contracts that the search hides stay selected, and "select all"
 * includes them.
 */
export function SymbolChoice({ symbols, selected, onChange }: SymbolChoiceProps) {
  const t = useText();
  const [search, setSearch] = useState('');
  const query = search.trim().toUpperCase();
  // Compares only the lengths, so it relies on `selected` having no duplicates and nothing outside
  // `symbols`. If both are empty, the box is checked.
  const isAll = selected.length === symbols.length;
  // Adds a symbol at the end, so the selection is in the order of pressing, not of the grid.
  // Pressing B, then A, gives [B, A]; pressing B again leaves [A].
  const toggle = (symbol: string) =>
    onChange(
      selected.includes(symbol)
        ? selected.filter((other) => other !== symbol)
        : [...selected, symbol],
    );
  return (
    <div className="space-y-3">
      <div className="flex items-center justify-between gap-3 text-14">
        <p>
          {t('trade_selected')} <span className="font-medium tabular-nums">{selected.length}</span>
          <span className="text-secondary tabular-nums">/{symbols.length}</span>
        </p>
        <CheckRow checked={isAll} onChange={(all) => onChange(all ? symbols : [])}>
          {t('trade_oneKeySelectAll')}
        </CheckRow>
      </div>
      <SearchField aria-label={t('common_homeSearch')} value={search} onChange={setSearch} />
      <div className="grid h-[min(350px,40vh)] grid-cols-3 content-start gap-3 overflow-y-auto overscroll-contain max-[359px]:grid-cols-2">
        {symbols
          .filter((symbol) => symbol.toUpperCase().includes(query))
          .map((symbol) => (
            <ChoiceButton
              key={symbol}
              selected={selected.includes(symbol)}
              onClick={() => toggle(symbol)}
              className="min-h-11 min-w-0 truncate rounded-lg border px-1 text-12"
            >
              {symbol.endsWith(QUOTE) ? symbol.slice(0, -QUOTE.length) : symbol}
              {symbol.endsWith(QUOTE) && <span className="text-tertiary">{QUOTE}</span>}
            </ChoiceButton>
          ))}
      </div>
    </div>
  );
}
