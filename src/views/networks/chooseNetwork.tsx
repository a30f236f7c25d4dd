import type { CoinNetwork } from '@/data/networks';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { NetworkList, type NetworkListOptions } from './NetworkList';

/** Lets the user choose a network of a coin. Resolves to undefined if they close the sheet. */
export const chooseNetwork = (options: NetworkListOptions): Promise<CoinNetwork | undefined> =>
  openSheet<CoinNetwork>({
    title: l10nTranslate('assets_selectNetwork'),
    content: (close) => <NetworkList {...options} onChoose={close} />,
  });
