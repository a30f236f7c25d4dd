import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import {
  markEarnAgreed,
  reloadAccountFeatures,
  useAccountFeatures,
} from '@/data/assets/accountFeatures';
import { showInTurn } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ConsentButtons } from './ConsentButtons';

/** Nobody is asked on a page that they only pass through. */
const PAUSE_MS = 1000;

/** It stays until the exchange knows that the user has agreed, or the user thinks it over. */
const showLetter = (client: QueryClient) =>
  openSheet<boolean>({
    title: l10nTranslate('assets_consentConfirmationTitle'),
    closesOnTapOutside: false,
    height: 'full',
    content: () => (
      <p className="whitespace-pre-line text-14 text-secondary">
        {l10nTranslate('assets_earnRiskLetter')}
      </p>
    ),
    footer: (close) => (
      <ConsentButtons
        onAgreed={() => {
          markEarnAgreed(client);
          close(true);
        }}
        onLater={() => close(false)}
      />
    ),
  });

/** Asks whoever hasn't agreed to the risks of earn products yet; `onLater` leads away from here. */
export function useConsent(onLater: () => void) {
  const client = useQueryClient();
  const { needsEarnConsent } = useAccountFeatures();
  const leave = useEffectEvent(onLater);
  useEffect(() => reloadAccountFeatures(client), [client]);
  useEffect(() => {
    if (!needsEarnConsent) return;
    let isSeen = true;
    const ask = async () => {
      if (isSeen && !(await showLetter(client)) && isSeen) leave();
    };
    const timer = setTimeout(() => showInTurn(ask), PAUSE_MS);
    return () => {
      isSeen = false;
      clearTimeout(timer);
    };
  }, [needsEarnConsent, client]);
}
