import { push } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { MONEY_ICONS } from '@/views/assets';
import { chooseDepositWay } from '@/views/deposits';
import { transferToFutures } from '../openTransfer';

/** Without positions and orders: the two ways to the money for them. */
export function NothingHere({ quote }: { readonly quote: string }) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  return (
    <div className="flex flex-col items-center pt-8">
      <EmptyState compact />
      <p className="mt-2 text-12 text-secondary">{t('trade_depositOrTransfer')}</p>
      <div className="mt-3 flex gap-8">
        <IconCaptionButton
          icon={MONEY_ICONS.transfer}
          caption={t('trade_transfer')}
          onClick={() => transferToFutures(quote)}
        />
        <IconCaptionButton
          icon={MONEY_ICONS.deposit}
          caption={t('trade_deposit')}
          onClick={() => (isSignedIn ? chooseDepositWay(quote) : push('/login'))}
        />
      </div>
    </div>
  );
}
