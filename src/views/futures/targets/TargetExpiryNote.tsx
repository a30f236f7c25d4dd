import { type Contract, useFuturesConfig } from '@/data/futures/account';
import { useText } from '@/texts';

/** Tells the user after how many days targets expire. Hidden until that is known. */
export function TargetExpiryNote({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const days = useFuturesConfig(contract).data?.expireTime;
  if (!days) return null;
  const time = t('trade_daysCount', { days });
  return <p>{t('trade_targetsLast', { time })}</p>;
}
