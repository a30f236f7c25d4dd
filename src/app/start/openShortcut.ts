import { scanAndOpen } from '@/features/scan';
import { push } from '@/navigation';
import type { ShortcutItem } from '@/platform/shortcuts';

/** Does what was chosen in the menu of the app's icon. */
export async function openShortcut({ type }: ShortcutItem): Promise<void> {
  if (type === 'scan') await scanAndOpen();
  if (type === 'qrcode_payment')
    await push('/depositTabScreen', { initialType: 'internalTransfer' });
}
