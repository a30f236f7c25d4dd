import { useState } from 'react';
import { Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { campaignHeight } from './campaignHeight';

/** As high as the campaigns were when last displayed. Renders nothing if there were none. */
export function CampaignPlaceholder() {
  const [height] = useState(campaignHeight.get);
  if (height <= 0) return null;
  return (
    <div className="mt-6 px-4" style={{ height }}>
      <Skeleton>
        <SkeletonBlock className="aspect-14/5 max-h-32 w-full rounded-2xl large:mx-auto large:max-h-none large:max-w-150" />
      </Skeleton>
    </div>
  );
}
