import { type Contract, useFuturesConfig } from '@/data/futures/account';
import { useText } from '@/texts';

/** Targets don't last for ever: says for how many days. Nothing while nobody knows. */
export function TargetDays({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const days = useFuturesConfig(contract).data?.expireTime;
  if (!days) return null;
  const time = t('trade_daysCount', { days });
  return <p>{t('trade_targetsLast', { time })}</p>;
}
