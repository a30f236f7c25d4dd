import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { isOpeningFee, TOP_UP_STATE_LABELS } from './recordTexts';
import type { CardTopUp } from './topUps';

interface TopUpStateLabelProps {
  readonly topUp: CardTopUp;
  /** Whether to show the state as the exchange words it, if it sends a text. */
  readonly usesExchangeText?: boolean;
}

/** State of a top-up. Renders nothing if the app doesn't know the state. */
export function TopUpStateLabel({ topUp, usesExchangeText = false }: TopUpStateLabelProps) {
  const t = useText();
  const { status, statusStr } = topUp;
  if (status === null) return null;
  const { icon, colour, text } = TOP_UP_STATE_LABELS[status];
  return (
    <span className={`inline-flex items-center gap-1 ${colour}`}>
      <Icon icon={icon} size={14} />
      {isOpeningFee(topUp) || (usesExchangeText && statusStr) ? statusStr : t(text)}
    </span>
  );
}
