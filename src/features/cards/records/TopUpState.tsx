import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { isOpeningFee, TOP_UP_LOOKS } from './recordTexts';
import type { CardTopUp } from './topUps';

interface TopUpStateProps {
  readonly topUp: CardTopUp;
  /** In the exchange's own words, where it has some. */
  readonly asSent?: boolean;
}

/** What has become of it; nothing for a state that the app doesn't know. */
export function TopUpState({ topUp, asSent = false }: TopUpStateProps) {
  const t = useText();
  const { status, statusStr } = topUp;
  if (status === null) return null;
  const { icon, colour, text } = TOP_UP_LOOKS[status];
  return (
    <span className={`inline-flex items-center gap-1 ${colour}`}>
      <Icon icon={icon} size={14} />
      {isOpeningFee(topUp) || (asSent && statusStr) ? statusStr : t(text)}
    </span>
  );
}
