import { untilStore } from '@/lib/untilStore';
import { toastStore } from './showToast';

/** For what can wait until the user has read what came of something: ends when that has gone. */
export async function untilRead(): Promise<void> {
  const { toast } = toastStore.getState();
  if (toast?.isWaitedFor) await untilStore(toastStore, (now) => now.toast !== toast);
}
