import type { ReactElement } from 'react';
import type { ConfirmDialog } from '@/ui-kit/ConfirmDialog/ConfirmDialog';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { toastStore } from '@/ui-kit/Toast/showToast';

type ConfirmElement = ReactElement<Parameters<typeof ConfirmDialog>[0]>;

/** Texts of all messages and prompts, in the order in which the user sees them. */
export const displayedTexts: string[] = [];

/** `next` returns the user's answer to a prompt. They always agree, unless a test replaces it. */
export const promptAnswers = { next: async () => true };

toastStore.subscribe(({ toast }) => {
  if (toast) displayedTexts.push(toast.text);
});

openedOverlays.subscribe((overlays, before) => {
  const overlay = overlays.at(-1);
  if (!overlay || overlays.length <= before.length) return;
  // `true` renders the overlay as open.
  const { props } = overlay.render(true) as ConfirmElement;
  displayedTexts.push(props.message ?? '');
  promptAnswers.next().then((agreed) => {
    props.onAnswer(agreed);
    overlay.remove();
  });
});
