/*
 * Shows the user's receiving code and lets them choose or clear the coin that it asks for. The
 * parent owns `coin`, and the query cache has one code for each coin. When the user chooses, the
 * new code is fetched first and the parent is told only if that succeeds. When a code loads for
 * the present coin but reports a failure, the effect goes the other way and clears the coin.
 * `ReceivingCard` only displays the result and passes clicks back.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { ChevronRight, Copy } from 'lucide-react';
import { useEffect } from 'react';
import { type ReceivingQrCode, receivingQrCodeQuery } from '@/data/deposits';
import { useCoin } from '@/data/markets';
import { failureMessageOf, RequestError } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { QrCode, QrFrame } from '@/ui-kit/QrCode/QrCode';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { chooseCoin } from '@/views/coins';
import { AddressSkeleton } from '../address/AddressCard';
import { DepositFrame } from '../DepositFrame';
import { ReceivingPosterSheet } from '../share/ReceivingPosterSheet';
import { ShareButton } from '../share/ShareButton';

interface ReceiveFromUserProps {
  /** Coin that the code asks the sender for; empty if the sender can choose. */
  coin: string;
  /**
   * Also called with '' when the loaded code turns out not to ask for `coin`.
   */
  onCoinChange: (coin: string) => void;
}

/** Everything that another user needs to send coins to this one: QR code, UID and email address. */
export function ReceiveFromUser({ coin, onCoinChange }: ReceiveFromUserProps) {
  const client = useQueryClient();
  // The coin is part of the query, so a new `coin` switches to another cache entry.
  const code = useQuery(receivingQrCodeQuery(coin));

  /** Requests a code for another coin. The present code stays until the new one is loaded. */
  async function requestCodeFor(next: string | undefined) {
    // `undefined` means that no coin was chosen. An empty string is a real request, for a code
    // without a coin.
    if (next === undefined || next === coin) return;
    // Remembered for the check after the wait, because the session may change in the meantime.
    const session = currentSession();
    // Null means success. A failure reported with the code and a failed request both end up here
    // as text, so both leave the coin as it is. For example, if `coin` is 'USDT' and the user
    // clears it, `next` is ''; when the exchange answers 'Not now', that text is shown and 'USDT'
    // stays. `retry: false` keeps repeated attempts from blocking the page for longer.
    const failure = await blockPageWhile(
      client.fetchQuery({ ...receivingQrCodeQuery(next), retry: false }).then(
        ({ failure }) => failure,
        (error) => (error instanceof RequestError ? failureMessageOf(error) : ''),
      ),
    );
    if (!isCurrentSession(session)) return;
    // The fetch has already cached the new code under its own key, so the query finds it there as
    // soon as the coin changes.
    if (failure === null) onCoinChange(next);
    else showToast(failure);
  }

  const { data, isFetching } = code;
  // Handles a code that has loaded but doesn't ask for `coin`, for example when the page opens
  // with 'USDT' and the code's failure is 'Not this one'. The reason is shown, the code is stored
  // under the key of the empty coin, and the coin is cleared. The effect then runs again with
  // `coin` '' and returns at once, so clearing doesn't repeat the message.
  useEffect(() => {
    // Ignore a cached failure while the code is being reloaded.
    if (isFetching || !data || data.failure === null || coin === '') return;
    showToast(data.failure);
    // Keep this code on screen, even if the next request fails.
    client.setQueryData(receivingQrCodeQuery('').queryKey, data);
    // Has to follow the cache write. The render with the empty coin then finds this code together
    // with its `failure`, which the card gives as the reason.
    onCoinChange('');
  }, [data, isFetching, coin, onCoinChange, client]);

  return (
    <DepositFrame>
      <LoadState of={code} loading={<AddressSkeleton />}>
        {(loaded) => (
          <ReceivingCard
            code={loaded}
            coin={coin}
            // A cached failure doesn't count while the code is being reloaded.
            failure={isFetching ? null : loaded.failure}
            onChooseCoin={async () => requestCodeFor(await chooseCoin('deposit'))}
            onClearCoin={() => requestCodeFor('')}
          />
        )}
      </LoadState>
    </DepositFrame>
  );
}

interface ReceivingCardProps {
  code: ReceivingQrCode;
  /**
   * If empty, the card shows a hint and a button to set a coin, instead of the coin and the
   * control that clears it.
   */
  coin: string;
  /** Reason why the code doesn't ask for the selected coin; null if it does. */
  failure: string | null;
  onChooseCoin: () => void;
  onClearCoin: () => void;
}

function ReceivingCard({ code, coin, failure, onChooseCoin, onClearCoin }: ReceivingCardProps) {
  const t = useText();
  // May have no value, so the markup falls back to the plain `coin` as the name.
  const info = useCoin(coin);
  return (
    <>
      <Card className="flex flex-col items-center gap-4 p-4">
        <span className="flex max-w-full items-center gap-2 font-medium text-14">
          <Avatar source={code.avatarUrl} name={code.nickName} size={32} />
          <span className="line-clamp-2">{code.nickName}</span>
        </span>
        <QrFrame>
          <QrCode text={code.qrCodeContent} size={168} picture={info?.icon} />
        </QrFrame>
        {coin ? (
          <span className="flex flex-wrap items-center justify-center gap-3">
            <PressableSurface
              onClick={onChooseCoin}
              className="touch-target flex items-center gap-2 rounded-full bg-fill px-3 py-1.5 font-medium text-14"
            >
              <CoinIcon coin={coin} source={info?.icon} size={18} />
              {info?.showName || coin}
              <Icon icon={ChevronRight} size={14} className="text-tertiary" />
            </PressableSurface>
            <PressableSurface
              onClick={onClearCoin}
              className="touch-target rounded text-12 text-accent"
            >
              {t('assets_depositDeleteCoin')}
            </PressableSurface>
          </span>
        ) : (
          <>
            <p className="text-center text-12 text-secondary">
              {failure === null
                ? t('assets_depositCoinTips')
                : t('assets_depositCoinUnsure', { reason: failure })}
            </p>
            <Button
              kind="tonal"
              size="small"
              fit="loose"
              label={t('assets_toSet')}
              onClick={onChooseCoin}
            />
          </>
        )}
      </Card>
      <Card className="py-1">
        <CopyRow title="Tembix UID" value={code.uid} copyLabel={t('assets_copyUid')} />
        <CopyRow title={t('assets_email')} value={code.email} copyLabel={t('assets_copyEmail')} />
      </Card>
      <ShareButton
        onClick={() =>
          openSheet<void>({
            title: l10nTranslate('assets_commonShare'),
            padding: 'none',
            // The poster gets the `code` and `coin` of the render in which the button was clicked.
            content: (close) => (
              <ReceivingPosterSheet code={code} coin={coin} onDone={() => close()} />
            ),
          })
        }
      />
    </>
  );
}

interface CopyRowProps {
  title: string;
  value: string;
  copyLabel: string;
}

/**
 * An empty value is shown as "--" and has no copy button.
 */
const CopyRow = ({ title, value, copyLabel }: CopyRowProps) => (
  <ListRow
    title={title}
    value={<span className="wrap-anywhere text-14 text-primary">{value || '--'}</span>}
    action={
      value && <IconButton icon={Copy} label={copyLabel} onClick={() => copyAndConfirm(value)} />
    }
  />
);
