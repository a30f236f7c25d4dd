import { currentSession } from '@/session';
import { showNews, type ToastKind } from '@/ui-kit/Toast/showToast';
import { nameOutcome } from './titleWith';

interface Options {
  readonly kind?: ToastKind | undefined;
  /** Names the change: an equal message is then about another one like it. */
  readonly title?: string | undefined;
}

/**
 * Says what came of a change to the user whose it was, or to everybody if it was a guest's. Ends when it has
 * been read, or somebody else has signed in: nobody reads the news of another.
 */
export async function sayTo(
  owner: string | null,
  text: string,
  { kind, title }: Options = {},
): Promise<void> {
  const { uid } = currentSession();
  if (owner !== null && uid !== null && uid !== owner) return;
  const isNamed = title !== undefined;
  await showNews(isNamed ? nameOutcome(title, text) : text, kind, { owner, isNamed });
}
