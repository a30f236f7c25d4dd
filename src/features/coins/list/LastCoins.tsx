/*
 * Shows the coins last chosen for a purpose as chips, with a button to clear them. The stored
 * names are matched with the current choices, so a chip carries the same `CoinChoice` as a row.
 * Unlike a row, the chip of a paused coin can still be pressed, and `onChoose` has to handle that.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import type { CoinPurpose } from '@/views/coins';
import type { CoinChoice } from '../coinChoices';
import { forgetLastCoins, lastCoins } from '../lastCoins';

interface LastCoinsProps {
  purpose: CoinPurpose;
  choices: readonly CoinChoice[];
  onChoose: (choice: CoinChoice) => void;
}

export function LastCoins({ purpose, choices, onChoose }: LastCoinsProps) {
  const t = useText();
  // Read once, when the section is mounted. Names stored later don't appear until it is mounted
  // again.
  const [names, setNames] = useState(() => lastCoins(purpose));
  // Keeps the order of the names and drops those that aren't among the choices. With BTC and SOL
  // stored but only SOL offered, there is one chip.
  const last = names.flatMap((name) => choices.find(({ coin }) => coin.coinName === name) ?? []);
  if (last.length === 0) return null;
  const clear = () => {
    // Stores an empty list, not null, so the names from the older format don't come back. The
    // state has to be cleared too, or the chips would stay on screen.
    forgetLastCoins(purpose);
    setNames([]);
  };
  return (
    <section className="px-4 pb-4">
      <div className="flex items-center justify-between">
        <h2 className="font-bold text-16">{t('assets_searchHistory')}</h2>
        <IconButton
          icon={Trash2}
          label={t('assets_clearSearchHistory')}
          onClick={clear}
          className="-me-2"
        />
      </div>
      <div className="flex flex-wrap gap-2">
        {last.map((choice) => (
          <Chip
            key={choice.coin.coinName}
            label={choice.coin.showName}
            onClick={() => onChoose(choice)}
            className={choice.isPaused ? 'text-tertiary' : ''}
          />
        ))}
      </div>
    </section>
  );
}
