import { findCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { decimalsOf, type PacketCoin } from '../queries';

const itemOf = (option: PacketCoin) => {
  const { coinSymbol, balance } = option;
  const info = findCoin(coinSymbol);
  return {
    code: coinSymbol,
    label: info?.showName || coinSymbol,
    leading: <CoinIcon coin={coinSymbol} source={info?.icon} size={24} />,
    detail: balance === null ? '--' : formatDecimal(balance, decimalsOf(option, info)),
  };
};

/** Returns the `coinSymbol` of the chosen coin, or undefined if the user cancels. */
export async function choosePacketCoin(coins: readonly PacketCoin[], selected: string) {
  const title = l10nTranslate('home_redpackSelectCoinTitle');
  return (await chooseFromSearch({ title, items: coins.map(itemOf), selected }))?.code;
}
