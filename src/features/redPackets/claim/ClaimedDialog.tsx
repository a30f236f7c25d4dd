import { Check } from 'lucide-react';
import { useCoinLabel } from '@/data/assets/display';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import type { ModalProps } from '@/ui-kit/overlays/useModal';
import { PacketDialog } from '../envelope/PacketDialog';
import type { ClaimedShare } from './sendClaim';

interface ClaimedDialogProps extends ModalProps {
  readonly share: ClaimedShare;
}

/** Shows the amount that the user has received. */
export function ClaimedDialog({ share: { coinSymbol, amount }, ...control }: ClaimedDialogProps) {
  const t = useText();
  const unit = useCoinLabel(coinSymbol);
  const amountText = amount === null ? '--' : formatDecimal(amount, undefined, { trimZeros: true });
  return (
    <PacketDialog
      {...control}
      title={t('home_redpackPreviewClaimSuccessTitle', { coin: unit })}
      heading={t('home_redpackPreviewClaimed')}
      label={t('home_redpackAmountReceived')}
      value={`${amountText} ${unit}`.trim()}
      note={t('home_redpackPreviewSpotDepositTip')}
      seal={
        <span className="packet-seal">
          <Icon icon={Check} size={44} />
        </span>
      }
      tip={t('home_redpackPreviewClaimSuccessFooter')}
    />
  );
}
