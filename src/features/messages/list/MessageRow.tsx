/*
 * Draws a message as a card that expands and collapses when tapped, and reports the first tap on
 * an unread one. Whether it is unread is decided by the parent, while the row itself only
 * remembers whether it is open. That state controls the clamping of the text and also tells
 * `useIsTruncated` when it can measure.
 */
import { Mail, MailOpen } from 'lucide-react';
import { type MouseEvent, useState } from 'react';
import type { UserMessage } from '@/data/messages';
import { formatSlashedDate, SECOND } from '@/lib/dates';
import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { HtmlText } from '@/ui-kit/HtmlText/HtmlText';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { useIsTruncated } from './useIsTruncated';

interface MessageRowProps {
  readonly message: UserMessage;
  readonly isUnread: boolean;
  /**
   * Called on every tap for as long as `isUnread` is true. `MessageList` therefore hides the
   * unread state immediately, before the exchange has confirmed it.
   */
  readonly onRead: () => void;
}

/** One message, shortened to two lines until the user taps it. */
export function MessageRow({ message, isUnread, onRead }: MessageRowProps) {
  const t = useText();
  const [isOpen, setOpen] = useState(false);
  // The ref belongs on the direct parent of the clamped text, because the hook measures the first
  // child element. It doesn't measure while the message is open, and the last result remains, so
  // the button to collapse it doesn't vanish.
  const [content, isTruncated] = useIsTruncated(isOpen);
  // Handles taps on the whole card. The button has no handler of its own, as its clicks bubble up
  // to the article. Reading is reported before the check for links, so a tap on a link marks the
  // message as read too.
  const open = (event: MouseEvent) => {
    if (isUnread) onRead();
    // After a tap on a link in the text, the message stays as it is.
    if (!event.defaultPrevented) setOpen(!isOpen);
  };
  // The button also exists for short unread messages, but is then visible only on keyboard focus.
  // It lets users of keyboards and screen readers mark them as read. As there is nothing to
  // expand, `aria-expanded` is left out.
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button inside does the same
    <article onClick={open} className="mx-4 mb-2 flex gap-3 rounded-xl bg-surface p-4">
      <span
        className={`relative grid size-9 shrink-0 place-items-center rounded-full bg-fill ${isUnread ? 'text-accent' : 'text-tertiary'}`}
      >
        <Icon icon={isUnread ? Mail : MailOpen} size={18} />
        {isUnread && (
          <span
            role="img"
            aria-label={t('home_messageUnread')}
            className="absolute end-0 top-0 size-2 rounded-full bg-danger"
          />
        )}
      </span>
      <div className="min-w-0 flex-1">
        <div ref={content}>
          <HtmlText
            html={message.messageContent}
            onLink={dispatchDeepLink}
            className={`text-14 ${isOpen ? '' : 'line-clamp-2'} ${isUnread ? 'font-medium text-primary' : 'text-secondary'}`}
          />
        </div>
        <footer className="mt-2 flex min-h-4 items-center justify-between gap-3 text-11 text-tertiary">
          <time dir="ltr" className="tabular-nums">
            {formatSlashedDate(message.ctime * SECOND)}
          </time>
          {(isTruncated || isUnread) && (
            <PressableSurface
              aria-expanded={isTruncated ? isOpen : undefined}
              className={`touch-target shrink-0 font-semibold text-primary ${isTruncated ? '' : 'sr-only focus-visible:not-sr-only'}`}
            >
              {t(isTruncated ? (isOpen ? 'home_collapse' : 'home_expand') : 'home_messageMarkRead')}
            </PressableSurface>
          )}
        </footer>
      </div>
    </article>
  );
}
