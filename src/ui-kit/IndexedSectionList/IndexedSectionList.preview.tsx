/*
 * Shows `IndexedSectionList` in a high container with a header, and in a low one without. The low
 * one shows how the index copes with little height, as it still has 27 entries: the letters A to Z
 * and the "#" for the top.
 */
import { Chip } from '../Chip/Chip';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { IndexedSectionList } from './IndexedSectionList';

const doNothing = () => {};
/**
 * Five names for each letter, such as "AAVE" and "ABTC", which makes 130. "1INCH" above adds a
 * section for a digit.
 */
const coins = Array.from({ length: 26 }, (_, letter) => String.fromCharCode(65 + letter)).flatMap(
  (letter) => ['AVE', 'BTC', 'DOT', 'SOL', 'USD'].map((rest) => letter + rest),
);

const preview: Preview = {
  coins: (
    <div className="-mx-4 flex h-130 flex-col border-y">
      <IndexedSectionList
        items={['1INCH', ...coins]}
        idOf={String}
        nameOf={String}
        rowHeight={52}
        header={
          <div className="flex flex-wrap gap-2 p-4">
            {['BTC', 'ETH', 'USDT', 'SOL'].map((coin) => (
              <Chip key={coin} label={coin} onClick={doNothing} />
            ))}
          </div>
        }
        renderItem={(coin) => <ListRow title={coin} onClick={doNothing} arrow={false} />}
      />
    </div>
  ),
  'in a low container': (
    <div className="-mx-4 flex h-75 flex-col border-y">
      <IndexedSectionList
        items={coins}
        idOf={String}
        nameOf={String}
        rowHeight={52}
        renderItem={(coin) => <ListRow title={coin} />}
      />
    </div>
  ),
};

export default preview;
