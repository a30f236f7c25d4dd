import type { Action } from '@/data/sending';
import { decimalOrNull, record, textOrEmpty } from '@/lib/read';
import { push } from '@/navigation';
import { sendAndTell } from '@/views/sending';
import { fetchReceived } from '../queries';

const readClaimed = record({
  coinSymbol: textOrEmpty,
  amount: decimalOrNull,
});

export type Claimed = ReturnType<typeof readClaimed>;

/** Nobody has more than one share of a packet: what stands there is this one. */
async function findClaimed(passphrase: string): Promise<Claimed | undefined> {
  const { items } = await fetchReceived();
  return items.find((record) => record.passphrase === passphrase.trim());
}

/** Takes a share, once. Null when none has come, or nobody knows: the user has been told. */
export async function sendClaim(passphrase: string): Promise<Claimed | null> {
  let found: Claimed | undefined;
  const action: Action<Claimed> = {
    key: 'redPacketClaim',
    path: '/spot/api/red_packet/claim',
    body: { passphrase },
    read: readClaimed,
    async find() {
      found = await findClaimed(passphrase);
      return found !== undefined;
    },
  };
  const outcome = await sendAndTell(action, {
    openRecords: () => push('/redpackRecordsScreen', { initialIndex: 0 }),
  });
  if (outcome?.kind !== 'placed') return null;
  const claimed = outcome.data ?? found ?? (await findClaimed(passphrase).catch(() => undefined));
  return claimed ?? { coinSymbol: '', amount: null };
}
