import { currentSession } from '@/session';
import { showToastUntilRead, type ToastKind } from '@/ui-kit/Toast/showToast';
import { joinTitleAndText } from './titleWith';

interface Options {
  readonly kind?: ToastKind | undefined;
  /**
   * Title of the action, displayed with the text. Equal messages are merged only if they have no
   * title, as otherwise they are about different actions.
   */
  readonly title?: string | undefined;
}

/**
 * Shows a message to the user who sent an action, or to any user if a guest sent it. Resolves when
 * the message has been seen, or when another user signs in, who must not see it.
 */
export async function showMessageTo(
  owner: string | null,
  text: string,
  { kind, title }: Options = {},
): Promise<void> {
  const { uid } = currentSession();
  if (owner !== null && uid !== null && uid !== owner) return;
  const hasTitle = title !== undefined;
  await showToastUntilRead(hasTitle ? joinTitleAndText(title, text) : text, kind, {
    owner,
    hasTitle,
  });
}
