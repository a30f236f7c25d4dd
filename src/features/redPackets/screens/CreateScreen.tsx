/*
 * Lets the user fill in and send a new red packet. `usePacketForm` turns the input into a
 * `newPacket`, which the button hands to `useSendPacket`. That hook sends it, clears the form,
 * reloads the records and then shows the packet or the list of sent ones. Sending can outlast the
 * page, so the hook checks that the user is still here before it navigates.
 */
import { useQuery } from '@tanstack/react-query';
import { useLiveBalances } from '@/data/assets/accounts';
import { useIsSending } from '@/data/sending';
import { push, usePage } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { PacketFields } from '../create/PacketFields';
import { type NewPacket, packetActionKey, sendPacket } from '../create/sendPacket';
import { type PacketForm, usePacketForm } from '../create/usePacketForm';
import { type PacketCoin, packetCoinsQuery } from '../queries';
import { showCreatedPacket } from '../share/showCreatedPacket';
import { useReloadPackets } from '../useReloadPackets';

/**
 * A constant, so that the form gets the same array on each render until the coins have loaded.
 */
const NO_COINS: readonly PacketCoin[] = [];

function useSendPacket({ coin, clear }: PacketForm) {
  const reload = useReloadPackets();
  const { close } = usePage();
  const { isBusy, run } = useBusy();

  async function send(newPacket: NewPacket) {
    // Created before the first wait, so that it refers to the page from which the user sent the
    // packet.
    const isStillHere = createStillHereCheck();
    const result = await sendPacket(newPacket);
    // Nothing was sent, so the form keeps its input and the user can try again.
    if (result.kind === 'notSent') return;
    // Otherwise the user could send the same packet again by mistake.
    clear();
    reload();
    // It is unclear whether the packet exists. The form is already cleared and the records are
    // reloading, but the page stays open and no success is shown.
    if (result.kind === 'unknown') return;
    if (!isStillHere()) return;
    if (result.packet) await showCreatedPacket(result.packet);
    close();
    // Without the packet's details there is nothing to show, so the sent tab of the records (index
    // 1) opens instead. This follows `close`, so that the records don't open on top of the
    // finished form and aren't what gets closed.
    if (!result.packet) void push('/redpackRecordsScreen', { initialIndex: 1 });
  }
  // The first part covers a running send with this coin's action key; the second covers the whole
  // of `send`, including the time in which the created packet is shown.
  return {
    isBusy: useIsSending(packetActionKey(coin)) || isBusy,
    send: (newPacket: NewPacket) => void run(() => send(newPacket)),
  };
}

/** Creates a red packet: an amount that is divided among the users who enter its passphrase. */
export function CreateScreen() {
  const t = useText();
  useLiveBalances('spot');
  const coins = useQuery(packetCoinsQuery);
  const form = usePacketForm(coins.data ?? NO_COINS);
  const { newPacket, kind } = form;
  const { send, isBusy } = useSendPacket(form);
  // The button has no click handler while the form yields no `newPacket` or a send is running, so
  // a second tap can't send the packet twice.
  return (
    <PageFrame
      bar={<NavigationBar title={t('home_redpackCreateTitle')} />}
      onRefresh={useReloadVisibleData()}
      footer={
        <Button
          label={t(isBusy ? 'home_redpackCreateSubmitting' : 'home_redpackConfirmCreate')}
          onClick={newPacket && !isBusy ? () => send(newPacket) : undefined}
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
