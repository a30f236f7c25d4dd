import type { ReactNode } from 'react';
import { useReloadVisibleData } from '@/net/http';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';

/**
 * Scrollable form above a fixed footer. Pulling it down reloads the displayed data, such as balance
 * and limits.
 */
export const FormFrame = ({ children, footer }: { children: ReactNode; footer: ReactNode }) => (
  <div className="flex h-full flex-col">
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <div className="flex flex-col gap-4 px-4 py-3">{children}</div>
    </PullToRefresh>
    {footer}
  </div>
);
