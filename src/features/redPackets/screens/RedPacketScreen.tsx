/*
 * The red packet start page, where the user enters a passphrase to claim a share, or goes on to
 * create a packet or see the records. The link of a packet opens the same page with its code
 * filled in and claims it straight away. Claiming and creating have separate busy states, so each
 * button shows only its own progress.
 */
import { useQueryClient } from '@tanstack/react-query';
import { ReceiptText } from 'lucide-react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { push, type ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { GlowCard } from '@/ui-kit/GlowCard/GlowCard';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { EndArrow, Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TextField } from '@/ui-kit/TextField/TextField';
import { ensureHasVerificationMethod, SECURITY_TIP_TEXTS } from '@/views/withdrawals';
import { useClaim } from '../claim/useClaim';
import { ensureCanUsePackets } from '../ensureCanUsePackets';
import { PacketPicture } from '../envelope/PacketPicture';

/** Maximum length of the exchange's passphrases, in visible characters: an emoji counts as one. */
const MAX_PASSPHRASE_LENGTH = 30;
/** Maximum length in the text field, which counts an emoji as two characters or more. */
const MAX_INPUT_LENGTH = 60;

/**
 * A passphrase is a single line, but pasted text or a link may contain line breaks.
 */
const removeLineBreaks = (text: string) => text.replace(/[\r\n]/g, '');

/**
 * Cuts a passphrase to 30 visible characters. The segmenter splits the text into what a reader
 * sees as one character, so an emoji made of several code units counts once and is never cut in
 * half; a plain `slice` on the string could do that.
 */
function cleanPassphrase(passphrase: string): string {
  const characters = new Intl.Segmenter().segment(removeLineBreaks(passphrase));
  return Array.from(characters, ({ segment }) => segment)
    .slice(0, MAX_PASSPHRASE_LENGTH)
    .join('');
}

/**
 * Keys of the texts in the list at the bottom, also used as React keys, so each may occur only
 * once.
 */
const RULES = ['home_redpackHelpClaim', 'home_redpackHelpTypes', 'home_redpackHelpRefund'];

/** Lets the user claim a packet by its passphrase, or create one. */
export function RedPacketScreen({ passphrase }: { passphrase?: string | null }) {
  const t = useText();
  const client = useQueryClient();
  // The passphrase from a link is only the initial value; after that the field belongs to the
  // user. This is also the only text cut to 30 visible characters, while typed text is bounded by
  // the field's own limit of 60.
  const [typed, setTyped] = useState(() => cleanPassphrase(passphrase ?? ''));
  const { claim, isBusy } = useClaim();
  const creation = useBusy();

  /** Prevents claiming the passphrase of a link again when the user returns to this page. */
  const wasClaimStarted = useRef(false);
  // An effect event sees the current `typed` and `claim` without being a dependency, so the effect
  // below can keep its empty list and doesn't run again with each typed letter.
  const claimFromLink = useEffectEvent(() => claim(typed));
  useEffect(() => {
    if (wasClaimStarted.current) return;
    // Set before the claim starts, so that a second run of the effect stops at the check above
    // even while the first claim is still under way.
    wasClaimStarted.current = true;
    claimFromLink();
  }, []);

  const create = () =>
    creation.run(async () => {
      // The checks run one after the other, and the second is skipped if the first fails, so the
      // user is told of one obstacle at a time. The create screen opens only if both pass.
      if (
        (await ensureCanUsePackets(client)) &&
        (await ensureHasVerificationMethod(SECURITY_TIP_TEXTS))
      ) {
        void push('/redpackCreateScreen');
      }
    });

  return (
    <PageFrame
      bar={<NavigationBar title={t('home_redpackCenterTitle')} />}
      footer={
        <Button
          label={t('home_redpackCreateAction')}
          loading={creation.isBusy}
          onClick={() => void create()}
        />
      }
    >
      <PacketPicture className="mx-auto my-5 w-50 max-w-[60%]" />
      <form
        className="flex gap-3"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page. Handling
          // the submit event, not a click, lets the Enter key claim as well.
          event.preventDefault();
          claim(typed);
        }}
      >
        <TextField
          className="min-w-0 flex-1"
          aria-label={t('home_redpackPassphraseHint')}
          placeholder={t('home_redpackPassphraseHint')}
          value={typed}
          onChange={(text) => setTyped(removeLineBreaks(text))}
          maxLength={MAX_INPUT_LENGTH}
          // The exchange's passphrases are in capital letters.
          autoCapitalize="characters"
        />
        <Button
          type="submit"
          fit="loose"
          label={t('home_redpackClaim')}
          loading={isBusy}
          disabled={typed === ''}
          className="min-w-20"
        />
      </form>
      <GlowCard onClick={() => void push('/redpackRecordsScreen')} className="mt-6 px-4 py-3.5">
        <span className="flex items-center gap-3">
          <Icon icon={ReceiptText} size={20} className="text-accent" />
          <span className="flex-1 font-semibold text-14">{t('home_redpackRecordsTitle')}</span>
          <EndArrow size={18} className="text-tertiary" />
        </span>
      </GlowCard>
      <h2 className="mt-8 mb-3 font-semibold text-14">{t('home_redpackFunctionTitle')}</h2>
      <ul className="space-y-2.5 pb-4 text-12 text-secondary leading-5">
        {RULES.map((rule) => (
          <li key={rule}>{t(rule)}</li>
        ))}
      </ul>
    </PageFrame>
  );
}

/** Opened by the link of a packet (see `packetLinkOf`). */
export const PacketLinkScreen = ({ code }: ScreenProps<'/assets/red-packet'>) => (
  <RedPacketScreen passphrase={code} />
);
