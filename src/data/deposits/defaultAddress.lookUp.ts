import { coinLabel } from '@/data/assets/display';
import { defineLookUp, titleWith } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { fetchDefaultAddress } from './defaultAddress';

interface DefaultAddressArguments {
  readonly coin: string;
  /** The network's `name`; null if there is no default. */
  readonly network: string | null;
  /** Displayed name of the network. */
  readonly shown?: string;
}

export const defaultAddressLookUp = defineLookUp('defaultAddress', {
  title: ({ coin, network, shown = network ?? '' }: DefaultAddressArguments) =>
    titleWith(l10nTranslate('sending_depositSetting'), network && coinLabel(coin), shown),
  isSetting: true,
  async find({ coin, network }) {
    const { selected, failure } = await fetchDefaultAddress();
    if (selected === undefined) throw new Error(failure);
    return network === null ? !selected : selected?.network === network && selected.coin === coin;
  },
});
