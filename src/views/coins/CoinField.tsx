import { useCoin } from '@/data/markets';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { type CoinPurpose, chooseCoin } from './chooseCoin';

interface CoinFieldProps {
  readonly purpose: CoinPurpose;
  /** Empty until a coin is chosen. */
  readonly coin: string;
  /** Not called if the user chooses the same coin again. */
  readonly onChange: (coin: string) => void;
  readonly error?: string | undefined;
}

export function CoinField({ purpose, coin, onChange, error }: CoinFieldProps) {
  const t = useText();
  const info = useCoin(coin);
  const choose = async () => {
    const next = await chooseCoin(purpose);
    if (next && next !== coin) onChange(next);
  };
  return (
    <SelectField
      label={t('assets_coin')}
      placeholder={t('assets_depositSelectCoin')}
      value={info?.showName || coin}
      leading={coin && <CoinIcon coin={coin} source={info?.icon} size={24} />}
      error={error}
      onOpen={choose}
    />
  );
}
