import type { ReactElement } from 'react';
import type { ConfirmDialog } from '@/ui-kit/ConfirmDialog/ConfirmDialog';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { toastStore } from '@/ui-kit/Toast/showToast';

type Drawn = ReactElement<Parameters<typeof ConfirmDialog>[0]>;

/** Texts of all messages and prompts, in the order in which the user sees them. */
export const shown: string[] = [];

/** Answer of the user to each prompt. Yes, unless a test replaces it. */
export const answers = { next: async () => true };

toastStore.subscribe(({ toast }) => {
  if (toast) shown.push(toast.text);
});

openedOverlays.subscribe((overlays, before) => {
  const overlay = overlays.at(-1);
  if (!overlay || overlays.length <= before.length) return;
  const { props } = overlay.draw(true) as Drawn;
  shown.push(props.message ?? '');
  answers.next().then((agreed) => {
    props.onAnswer(agreed);
    overlay.drop();
  });
});
