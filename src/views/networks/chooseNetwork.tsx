import type { CoinNetwork } from '@/data/networks';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { NetworkList, type NetworkRequest } from './NetworkList';

/**
 * Lets the user choose one of the networks that are open now:
 * `const network = await chooseNetwork({ coin, way: 'deposit' })`; undefined when they don't.
 */
export const chooseNetwork = (request: NetworkRequest): Promise<CoinNetwork | undefined> =>
  openSheet<CoinNetwork>({
    title: l10nTranslate('assets_selectNetwork'),
    content: (close) => <NetworkList {...request} onChoose={close} />,
  });
