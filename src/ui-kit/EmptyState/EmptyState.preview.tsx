import { Gift } from 'lucide-react';
import { Button } from '../Button/Button';
import { Card } from '../Card/Card';
import { Icon } from '../Icon';
import { FailedState, LoadingState } from '../LoadState/LoadState';
import type { Preview } from '../preview/Preview';
import { EmptyState } from './EmptyState';
import { OnlineContext } from './OnlineContext';

const doNothing = () => {};

const preview: Preview = {
  'without data': <EmptyState />,
  'with an action': (
    <EmptyState
      text="您还没有持仓"
      action={<Button size="small" fit="loose" label="Go trade" onClick={doNothing} />}
    />
  ),
  'in a card, with a picture of its own': (
    <Card>
      <div className="flex">
        <EmptyState compact className="flex-1 py-2" />
        <EmptyState
          compact
          className="flex-1 py-2"
          text="No coupons"
          picture={<Icon icon={Gift} size={40} />}
        />
      </div>
    </Card>
  ),
  'not loaded': <FailedState onRetry={doNothing} />,
  'no network': (
    <OnlineContext value={false}>
      <EmptyState />
      <FailedState message="系统繁忙" onRetry={doNothing} />
    </OnlineContext>
  ),
  loading: <LoadingState />,
};

export default preview;
