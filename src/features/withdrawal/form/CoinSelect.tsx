/*
 * Shows the selected coin and opens the coin picker; the selection itself belongs to the parent,
 * which learns of changes through `onChange`.
 */
import { useCoin } from '@/data/markets';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { chooseCoin } from '@/views/coins';

interface CoinSelectProps {
  coin: string;
  onChange: (coin: string) => void;
  error?: string | undefined;
}

export function CoinSelect({ coin, onChange, error }: CoinSelectProps) {
  const t = useText();
  const info = useCoin(coin);
  async function choose() {
    const next = await chooseCoin('withdraw');
    // Closing the picker without a choice, or choosing the same coin again, leaves the parent's
    // state untouched.
    if (next && next !== coin) onChange(next);
  }
  return (
    <SelectField
      label={t('assets_coin')}
      value={info?.showName || coin}
      leading={<CoinIcon coin={coin} source={info?.icon} size={24} />}
      error={error}
      onOpen={choose}
    />
  );
}
