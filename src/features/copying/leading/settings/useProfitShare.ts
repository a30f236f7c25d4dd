import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { ownLeaderProfile } from '@/data/copying/leaders';
import { changingProfitShare } from '@/data/copying/leading';
import { MOST_PROFIT_SHARE } from '@/lib/copying';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { sendAndTell } from '@/views/sending';
import { useReloadCopying } from '../../useReloadCopying';

/** As long as nothing more is typed, a number is meant. */
const PAUSE_MS = 500;

/** An empty field is 0. */
const ratioOf = (text: string | null | undefined) => Math.trunc(Number(text ?? 0)) || 0;

/**
 * The number in the field is the one that holds, for positions from then on: a new one leaves by
 * itself, also after the page was left. What was refused gives way to the one that holds.
 */
export function useProfitShare(saved: string | null) {
  const client = useQueryClient();
  const reload = useReloadCopying();
  const [typed, setTyped] = useState<string | null>(null);
  const latest = useRef(typed);
  const isUnderWay = useRef(false);
  const { queryKey } = ownLeaderProfile;

  function show(text: string | null) {
    latest.current = text;
    setTyped(text);
  }

  /** `isAwaited`: the one before was late, and its user hears only what came of this one. */
  async function send(text: string, isAwaited = false): Promise<void> {
    const ratio = ratioOf(text);
    const action = changingProfitShare(ratio);
    const isCorrected = () => latest.current !== null && ratioOf(latest.current) !== ratio;
    let wasLate = isAwaited;
    const outcome = await sendAndTell(
      {
        ...action,
        pause: PAUSE_MS,
        isTap: false,
        async mayLeave() {
          const isNew = ratio !== ratioOf(client.getQueryData(queryKey)?.profitShareRatio);
          isUnderWay.current = isNew;
          return isNew;
        },
      },
      {
        onPlaced(_outcome, { isNamed, sayByName }) {
          wasLate ||= isNamed;
          if (wasLate && !isCorrected()) sayByName(l10nTranslate('sending_done'), 'success');
        },
        onRefused: (refusal, { sayByName }) => sayByName(reasonOf(refusal)),
      },
    );
    // A later number counts, or it is the old one again.
    if (!outcome) return;
    isUnderWay.current = false;
    if (outcome.kind === 'placed') {
      client.setQueryData(queryKey, (own) => own && { ...own, profitShareRatio: String(ratio) });
    }
    const typedMeanwhile = latest.current;
    // A setting has no price that could have changed: what was typed last follows, however late.
    if (typedMeanwhile !== null && typedMeanwhile !== text) return send(typedMeanwhile, wasLate);
    await reload();
    if (latest.current === typedMeanwhile) show(null);
  }

  return {
    text: typed ?? String(ratioOf(saved)),
    change(text: string) {
      const allowed = ratioOf(text) > MOST_PROFIT_SHARE ? String(MOST_PROFIT_SHARE) : text;
      show(allowed);
      if (!isUnderWay.current) void send(allowed);
    },
  };
}
