import { push } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { ASSET_ACTION_ICONS } from '@/views/assets';
import { chooseDepositMethod } from '@/views/deposits';
import { openFuturesTransferPage } from '../openTransfer';

/** Empty state for positions and orders, with buttons to transfer or deposit money. */
export function EmptyFuturesAccount({ quote }: { readonly quote: string }) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  return (
    <div className="flex flex-col items-center pt-8">
      <EmptyState compact />
      <p className="mt-2 text-12 text-secondary">{t('trade_depositOrTransfer')}</p>
      <div className="mt-3 flex gap-8">
        <IconCaptionButton
          icon={ASSET_ACTION_ICONS.transfer}
          caption={t('trade_transfer')}
          onClick={() => openFuturesTransferPage(quote)}
        />
        <IconCaptionButton
          icon={ASSET_ACTION_ICONS.deposit}
          caption={t('trade_deposit')}
          onClick={() => (isSignedIn ? chooseDepositMethod(quote) : push('/login'))}
        />
      </div>
    </div>
  );
}
