import { useQuery } from '@tanstack/react-query';
import { useLiveBalances } from '@/data/assets/accounts';
import { useIsSending } from '@/data/sending';
import { push, usePage } from '@/navigation';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { PacketFields } from '../create/PacketFields';
import { type PacketOrder, packetKey, sendPacket } from '../create/sendPacket';
import { type PacketForm, usePacketForm } from '../create/usePacketForm';
import { type PacketCoin, packetCoinsQuery } from '../queries';
import { showCreated } from '../share/showCreated';
import { useReload } from '../useReload';

const NONE: readonly PacketCoin[] = [];

function useSend({ coin, clear }: PacketForm) {
  const reload = useReload();
  const { close } = usePage();
  const { isBusy, run } = useBusy();

  async function send(order: PacketOrder) {
    const isHere = watchPlace();
    const sent = await sendPacket(order);
    if (sent.kind === 'notSent') return;
    // The form mustn't offer the same once more.
    clear();
    reload();
    if (sent.kind === 'inDoubt') return;
    if (!isHere()) return;
    if (sent.packet) await showCreated(sent.packet);
    close();
    if (!sent.packet) void push('/redpackRecordsScreen', { initialIndex: 1 });
  }
  return {
    isBusy: useIsSending(packetKey(coin)) || isBusy,
    send: (order: PacketOrder) => void run(() => send(order)),
  };
}

/** Divides money among whoever gets the passphrase. */
export function CreateScreen() {
  const t = useText();
  useLiveBalances('spot');
  const coins = useQuery(packetCoinsQuery);
  const form = usePacketForm(coins.data ?? NONE);
  const { order, kind } = form;
  const { send, isBusy } = useSend(form);
  return (
    <PageFrame
      bar={<NavigationBar title={t('home_redpackCreateTitle')} />}
      onRefresh={useReloadShown()}
      footer={
        <Button
          label={t(isBusy ? 'home_redpackCreateSubmitting' : 'home_redpackConfirmCreate')}
          onClick={order && !isBusy ? () => send(order) : undefined}
        />
      }
    >
      <div className="space-y-5 py-3">
        <div className="-mx-4">
          <TabRow
            kind="segmented"
            fill
            tabs={[
              { value: 'lucky', label: t('home_redpackLuckyType') },
              { value: 'normal', label: t('home_redpackNormalType') },
            ]}
            value={kind}
            onChange={form.setKind}
          />
        </div>
        <TipsBar>{t(kind === 'lucky' ? 'home_redpackLuckyTip' : 'home_redpackNormalTip')}</TipsBar>
        <LoadState of={coins} empty={<EmptyState text={t('home_redpackNoAvailableCoin')} />}>
          {(list) => <PacketFields coins={list} form={form} />}
        </LoadState>
        <p className="text-12 text-tertiary">{t('home_redpackCreateRefundTip')}</p>
      </div>
    </PageFrame>
  );
}
