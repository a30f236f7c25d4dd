import { ArrowLeftRight } from 'lucide-react';
import { useCoinBalance, useLiveBalances } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { COPY_AMOUNT_DECIMALS } from '@/lib/copying';
import { formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';

const COIN = 'USDT';

/** USDT available in the spot account, with a button to transfer more. */
export function SpotAvailable() {
  const t = useText();
  useLiveBalances('spot');
  const available = useCoinBalance(COIN)?.normalBalance;
  const decimals = useCoin(COIN)?.showPrecision ?? COPY_AMOUNT_DECIMALS;
  return (
    <LabelledValue
      label={t('trade_spotAccountCanUse')}
      value={available === undefined ? '--' : `${formatDecimal(available, decimals)} ${COIN}`}
      trailing={
        <IconButton
          icon={ArrowLeftRight}
          size="small"
          label={t('trade_transfer')}
          onClick={() =>
            push('/dwTransferScreen', { fromAccount: 'futures', toAccount: 'spot', coin: COIN })
          }
          className="-me-1 text-tertiary"
        />
      }
    />
  );
}
