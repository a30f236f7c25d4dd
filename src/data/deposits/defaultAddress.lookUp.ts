import { coinLabel } from '@/data/assets/display';
import { lookUp, titleWith } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { fetchDefaultAddress } from './defaultAddress';

interface Wanted {
  readonly coin: string;
  /** The `name` of the network; null for no default. */
  readonly network: string | null;
  /** What the page calls it. */
  readonly shown?: string;
}

export const findDefaultAddress = lookUp('defaultAddress', {
  title: ({ coin, network, shown = network ?? '' }: Wanted) =>
    titleWith(l10nTranslate('sending_depositSetting'), network && coinLabel(coin), shown),
  isSetting: true,
  async find({ coin, network }) {
    const { chosen, failure } = await fetchDefaultAddress();
    if (chosen === undefined) throw new Error(failure);
    return network === null ? !chosen : chosen?.network === network && chosen.coin === coin;
  },
});
