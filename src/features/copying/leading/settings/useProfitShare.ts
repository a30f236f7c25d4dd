import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { ownLeaderProfileQuery } from '@/data/copying/leaders';
import { changeProfitShareAction } from '@/data/copying/leading';
import { MAX_PROFIT_SHARE } from '@/lib/copying';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { sendAndShowOutcome } from '@/views/sending';
import { useReloadCopying } from '../../useReloadCopying';

/** Time without typing after which the number is sent. */
const SEND_DELAY_MS = 500;

/** An empty field counts as 0. */
const ratioOf = (text: string | null | undefined) => Math.trunc(Number(text ?? 0)) || 0;

/**
 * State of the profit share field. A new number is saved automatically, even if the user leaves the
 * page, and applies to new positions. If the exchange refuses it, the saved number is displayed
 * again.
 */
export function useProfitShare(saved: string | null) {
  const client = useQueryClient();
  const reload = useReloadCopying();
  const [typed, setTyped] = useState<string | null>(null);
  const latestText = useRef(typed);
  const isPending = useRef(false);
  const { queryKey } = ownLeaderProfileQuery;

  function show(text: string | null) {
    latestText.current = text;
    setTyped(text);
  }

  /**
   * Sends the number. A success is shown only if this request was slow, or an earlier one
   * (`wasLateBefore`): the user then expects a message.
   */
  async function send(text: string, wasLateBefore = false): Promise<void> {
    const ratio = ratioOf(text);
    const action = changeProfitShareAction(ratio);
    const hasNewerNumber = () =>
      latestText.current !== null && ratioOf(latestText.current) !== ratio;
    let wasLate = wasLateBefore;
    const outcome = await sendAndShowOutcome(
      {
        ...action,
        pause: SEND_DELAY_MS,
        isTap: false,
        async checkBeforeSending() {
          const isNew = ratio !== ratioOf(client.getQueryData(queryKey)?.profitShareRatio);
          isPending.current = isNew;
          return isNew;
        },
      },
      {
        onPlaced(_outcome, { hasTitle, showMessageWithTitle }) {
          // Messages have a title if the user has seen "Checking: …" or has left the page.
          wasLate ||= hasTitle;
          if (wasLate && !hasNewerNumber())
            showMessageWithTitle(l10nTranslate('sending_done'), 'success');
        },
        onRefused: (refusal, { showMessageWithTitle }) =>
          showMessageWithTitle(failureMessageOf(refusal)),
      },
    );
    // Not sent: a later number has replaced this one, or it is the same as the saved one.
    if (!outcome) return;
    isPending.current = false;
    if (outcome.kind === 'placed') {
      client.setQueryData(
        queryKey,
        (ownProfile) => ownProfile && { ...ownProfile, profitShareRatio: String(ratio) },
      );
    }
    const typedMeanwhile = latestText.current;
    // Unlike an order, a setting doesn't depend on the current price. So the last number typed is
    // sent, however late.
    if (typedMeanwhile !== null && typedMeanwhile !== text) return send(typedMeanwhile, wasLate);
    await reload();
    if (latestText.current === typedMeanwhile) show(null);
  }

  return {
    text: typed ?? String(ratioOf(saved)),
    change(text: string) {
      const allowedText = ratioOf(text) > MAX_PROFIT_SHARE ? String(MAX_PROFIT_SHARE) : text;
      show(allowedText);
      if (!isPending.current) void send(allowedText);
    },
  };
}
