import { ChevronDown } from 'lucide-react';
import { createContext, type ReactNode, use } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { RECORD_GROUPS, RECORD_KINDS, type RecordKind } from './recordKinds';

interface RecordHost {
  /** Record page inside this frame. */
  readonly kind: RecordKind;
  readonly isPanelOpen: boolean;
  readonly togglePanel: () => void;
  /** List of all record pages, displayed over the records while `isPanelOpen`. */
  readonly panel: ReactNode;
}

/** Provided by the screen that contains all record pages. */
export const RecordHostContext = createContext<RecordHost | null>(null);

interface RecordFrameProps {
  /** Button of this page in the navigation bar, such as its filter. */
  readonly trailing?: ReactNode;
  /** Must scroll on its own. */
  readonly children: ReactNode;
}

/** Frame of a record page. A tap on its title opens the list of all record pages. */
export function RecordFrame({ trailing, children }: RecordFrameProps) {
  const host = use(RecordHostContext);
  if (!host) throw new Error('RecordFrame must be inside a RecordHostContext');
  const { kind, isPanelOpen, togglePanel, panel } = host;
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={<RecordTitle kind={kind} isOpen={isPanelOpen} onClick={togglePanel} />}
          onBack={isPanelOpen ? togglePanel : undefined}
          trailing={<span className={isPanelOpen ? 'invisible' : ''}>{trailing}</span>}
        />
      }
    >
      <div className="relative flex min-h-0 flex-1 flex-col">
        <div inert={isPanelOpen} className="flex min-h-0 flex-1 flex-col">
          {children}
        </div>
        {isPanelOpen && <div className="absolute inset-0 z-20 flex bg-page">{panel}</div>}
      </div>
    </PageFrame>
  );
}

interface RecordTitleProps {
  readonly kind: RecordKind;
  readonly isOpen: boolean;
  readonly onClick: () => void;
}

function RecordTitle({ kind, isOpen, onClick }: RecordTitleProps) {
  const t = useText();
  const { group, label } = RECORD_KINDS[kind];
  return (
    <h1 className="min-w-0">
      <PressableSurface
        aria-expanded={isOpen}
        onClick={onClick}
        className="flex max-w-full items-center gap-1 rounded-lg px-2"
      >
        <span className="min-w-0 text-center">
          <span className="block truncate font-bold text-16">{t(RECORD_GROUPS[group])}</span>
          <span className="block truncate font-medium text-12 text-secondary">{t(label)}</span>
        </span>
        <Icon
          icon={ChevronDown}
          size={18}
          className={`text-secondary transition-transform duration-180 ${isOpen ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
    </h1>
  );
}
