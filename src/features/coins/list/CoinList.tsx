/*
 * Displays the choices in one of three ways. If nothing matches the keyword there is only an empty
 * state, without the history. While the user searches there is a flat virtual list of the matches,
 * and otherwise an indexed list with the last chosen and the popular coins in its header.
 * `groupCoinChoices` does the filtering and splitting, and one `row` function renders the coins of
 * all these lists.
 */
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IndexedSectionList } from '@/ui-kit/IndexedSectionList/IndexedSectionList';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import type { CoinPurpose } from '@/views/coins';
import { type CoinChoice, groupCoinChoices } from '../coinChoices';
import { CoinRow } from './CoinRow';
import { LastCoins } from './LastCoins';

interface CoinListProps {
  purpose: CoinPurpose;
  choices: readonly CoinChoice[];
  keyword: string;
  onChoose: (choice: CoinChoice) => void;
}

/**
 * Has to agree with the `h-15` class in `CoinRow`, as both lists are told this height instead of
 * measuring it here.
 */
const ROW_HEIGHT = 60;

const idOf = ({ coin }: CoinChoice) => coin.coinName;

export function CoinList({ purpose, choices, keyword, onChoose }: CoinListProps) {
  const t = useText();
  const { popular, others } = groupCoinChoices(choices, keyword);
  const row = (choice: CoinChoice) => (
    <CoinRow key={idOf(choice)} purpose={purpose} choice={choice} onChoose={onChoose} />
  );
  if (popular.length + others.length === 0) return <EmptyState className="py-16" />;
  // Trims as `groupCoinChoices` does, so the two agree on what a search is. During one, `popular`
  // is empty and `others` holds all matches, so rendering `others` alone loses none.
  if (keyword.trim()) {
    return (
      <div className="page-scroller min-h-0 flex-1 overflow-y-auto overscroll-contain pb-[max(16px,var(--inset-bottom))]">
        <VirtualList items={others} idOf={idOf} rowHeight={ROW_HEIGHT} renderItem={row} />
      </div>
    );
  }
  return (
    <IndexedSectionList
      items={others}
      idOf={idOf}
      nameOf={({ coin }) => coin.showName}
      rowHeight={ROW_HEIGHT}
      renderItem={row}
      header={
        <>
          <LastCoins purpose={purpose} choices={choices} onChoose={onChoose} />
          <div className="flex items-baseline justify-between gap-4 px-4 pt-1 pb-2">
            <h2 className="font-bold text-16">{t('assets_hotCoins')}</h2>
            {purpose === 'deposit' && (
              <span className="text-12 text-secondary">{t('assets_minRechargeAmount')}</span>
            )}
          </div>
          {popular.map(row)}
        </>
      }
    />
  );
}
