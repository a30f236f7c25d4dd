import { Info } from 'lucide-react';
import type { ReactNode } from 'react';
import { Icon } from '../Icon';

interface TipsBarProps {
  children: ReactNode;
  /** Whether the note is hidden. The change is animated. */
  collapsed?: boolean;
}

/** Note between the parts of a page. */
export function TipsBar({ children, collapsed = false }: TipsBarProps) {
  return (
    <div
      className={`grid transition-all duration-300 ease-out ${collapsed ? 'invisible grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]'}`}
    >
      <div className="min-h-0 overflow-hidden">
        <div className="flex gap-2 rounded-sm bg-remark px-3 py-2 text-12">
          <Icon icon={Info} size={16} className="text-secondary" />
          <p className="wrap-anywhere min-w-0 flex-1 whitespace-pre-line">{children}</p>
        </div>
      </div>
    </div>
  );
}
