import { ChevronLeft } from 'lucide-react';
import { type ReactNode, use, useState } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { ShrinkText } from '../ShrinkText/ShrinkText';
import { PageBackContext } from './PageBackContext';

interface NavigationBarProps {
  /** Text, or a component that replaces it. */
  title?: ReactNode;
  /** Called instead of leaving the page. If set, even the first page has a back button. */
  onBack?: (() => void) | undefined;
  /** Replaces the back button. Null removes it. */
  leading?: ReactNode;
  /**
   * Actions of the page, such as a `NavigationBarAction` or an `IconButton`. At most 44 pixels
   * high.
   */
  trailing?: ReactNode;
  /** For a background that differs from that of the page. */
  className?: string;
}

/** Top bar of a page, below the status bar. */
export function NavigationBar({
  title,
  onBack,
  leading,
  trailing,
  className = 'bg-page',
}: NavigationBarProps) {
  return (
    <header
      data-testid="kpNavigationBar_appBar"
      className={`relative z-10 shrink-0 pt-(--inset-top) ${className}`}
    >
      <div className="grid h-11 grid-cols-[1fr_auto_1fr] items-center gap-2 px-2">
        <div className="flex items-center">
          {leading === undefined ? <BackButton onBack={onBack} /> : leading}
        </div>
        {typeof title === 'string' ? (
          <FadingTitle text={title} />
        ) : (
          <div className="min-w-0">{title}</div>
        )}
        <div className="flex items-center justify-end gap-3">{trailing}</div>
      </div>
    </header>
  );
}

function BackButton({ onBack }: Pick<NavigationBarProps, 'onBack'>) {
  const t = useText();
  const goBack = use(PageBackContext);
  const leave = onBack ?? goBack;
  if (!leave) return null;
  return (
    <IconButton
      icon={ChevronLeft}
      label={t('kit_back')}
      onClick={leave}
      // Aligns the arrow with the edge of the page, as the box around it is larger.
      className="pe-[9px]"
      data-leave-button
      data-testid="kpNavigationBar_iconButton"
    />
  );
}

/** Smallest font size in pixels. Beside wide actions, a long title shrinks before it is cut off. */
const MIN_TITLE_SIZE = 14;

/** Fades from the old to the new text if the title changes while the page is open. */
function FadingTitle({ text }: { readonly text: string }) {
  const [displayed, setDisplayed] = useState({ text, previous: '' });
  if (displayed.text !== text) setDisplayed({ text, previous: displayed.text });
  const { previous } = displayed;
  return (
    <h1 className="grid min-w-0 text-center font-bold text-18 *:col-start-1 *:row-start-1 *:flex *:min-w-0 *:justify-center">
      <span
        key={text}
        className={previous && 'animate-fade-in'}
        data-testid="kpNavigationBar_title"
      >
        <ShrinkText min={MIN_TITLE_SIZE}>{text}</ShrinkText>
      </span>
      {previous && (
        <span
          key={previous}
          aria-hidden="true"
          className="animate-fade-out"
          onAnimationEnd={() => setDisplayed({ text, previous: '' })}
        >
          <ShrinkText min={MIN_TITLE_SIZE}>{previous}</ShrinkText>
        </span>
      )}
    </h1>
  );
}
