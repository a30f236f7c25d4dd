import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { QuickTransferOptions } from './QuickTransfer';

/**
 * Offers to move funds from the futures account to the spot account. Resolves to whether the
 * transfer went through.
 */
export async function openQuickTransfer(options: QuickTransferOptions): Promise<boolean> {
  const module = await loadOverlay(() => import('./QuickTransfer'));
  if (!module) return false;
  const isDone = await openSheet<true>({
    title: l10nTranslate('assets_insufficientBalance1'),
    content: (close) => <module.QuickTransfer {...options} onDone={() => close(true)} />,
  });
  return isDone ?? false;
}
