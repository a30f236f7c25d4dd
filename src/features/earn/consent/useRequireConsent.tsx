import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import {
  markEarnAgreed,
  reloadAccountFeatures,
  useAccountFeatures,
} from '@/data/assets/accountFeatures';
import { queuePrompt } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ConsentButtons } from './ConsentButtons';

/** Delay before the sheet opens, so that users who only pass through the page aren't asked. */
const OPEN_DELAY_MS = 1000;

/**
 * Resolves to true once the exchange has confirmed the agreement, and to false if the user
 * postpones it.
 */
const askForConsent = (client: QueryClient) =>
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

/**
 * Asks the user to agree to the risks of earn products, if they haven't yet. Calls `onLater` if
 * they postpone it: the page must then close.
 */
export function useRequireConsent(onLater: () => void) {
  const client = useQueryClient();
  const { needsEarnConsent } = useAccountFeatures();
  const leave = useEffectEvent(onLater);
  useEffect(() => reloadAccountFeatures(client), [client]);
  useEffect(() => {
    if (!needsEarnConsent) return;
    let isPageVisible = true;
    const ask = async () => {
      if (isPageVisible && !(await askForConsent(client)) && isPageVisible) leave();
    };
    const timer = setTimeout(() => queuePrompt(ask), OPEN_DELAY_MS);
    return () => {
      isPageVisible = false;
      clearTimeout(timer);
    };
  }, [needsEarnConsent, client]);
}
