import type { ReactNode } from 'react';
import { useReloadShown } from '@/net/http';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';

/** A form that scrolls above its footer. Drawn down it asks anew what there is and may leave. */
export const FormFrame = ({ children, footer }: { children: ReactNode; footer: ReactNode }) => (
  <div className="flex h-full flex-col">
    <PullToRefresh onRefresh={useReloadShown()}>
      <div className="flex flex-col gap-4 px-4 py-3">{children}</div>
    </PullToRefresh>
    {footer}
  </div>
);
