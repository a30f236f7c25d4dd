import { currentSession } from '@/session';
import { showNews, type ToastKind } from '@/ui-kit/Toast/showToast';

interface Options {
  readonly kind?: ToastKind | undefined;
  /** It names the change: an equal one is about another one like it. */
  readonly isNamed?: boolean;
}

/**
 * Says what came of a change to the user whose it was, or to everybody if it was a guest's. Ends when it has
 * been read, or somebody else has signed in: nobody reads the news of another.
 */
export async function sayTo(
  owner: string | null,
  text: string | undefined,
  { kind, isNamed = false }: Options = {},
): Promise<void> {
  const { uid } = currentSession();
  if (owner === null || uid === null || uid === owner) {
    await showNews(text, kind, { owner, isNamed });
  }
}
