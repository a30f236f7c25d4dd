import type { CoinNetwork, NetworkWay } from '@/data/coinNetworks';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

export interface NetworkRequest {
  /** By its `coinName`. */
  readonly coin: string;
  readonly way: NetworkWay;
  /** The `name` of the network chosen before. */
  readonly selected?: string | null | undefined;
  /** Only networks that it may belong to can be chosen. */
  readonly address?: string;
}

/**
 * Lets the user choose one of the networks that are open now:
 * `const network = await chooseNetwork({ coin, way: 'deposit' })`; undefined when he doesn't.
 */
export async function chooseNetwork(request: NetworkRequest): Promise<CoinNetwork | undefined> {
  const parts = await loadOverlay(() => import('./NetworkList'));
  if (!parts) return undefined;
  return openSheet<CoinNetwork>({
    title: l10nTranslate('assets_selectNetwork'),
    content: (close) => <parts.NetworkList {...request} onChoose={close} />,
  });
}
