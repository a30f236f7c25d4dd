import { Sparkles } from 'lucide-react';
import { Button } from '../Button/Button';
import { Chip } from '../Chip/Chip';
import { IconButton } from '../IconButton/IconButton';
import type { Preview } from '../preview/Preview';
import { TourCard } from './TourCard';
import { TourStep } from './TourStep';
import { startTour } from './tour';

const group = 'preview';

const preview: Preview = {
  start: <Button label="Start the tour" onClick={() => startTour(group, { again: true })} />,
  steps: (
    <div className="flex h-120 flex-col items-center justify-between">
      <TourStep
        group={group}
        order={1}
        padding={8}
        radius={8}
        card={(tour) => <TourCard tour={tour} title="您可以在这里畅所欲言。" />}
      >
        <input aria-label="Question" className="h-11 w-full rounded-lg bg-fill px-3" />
      </TourStep>
      <TourStep
        group={group}
        order={2}
        padding={4}
        radius={8}
        hint={<p className="text-center text-white">左右滑动查看</p>}
        card={(tour) => (
          <TourCard tour={tour} title="一键快速提问">
            精选常见问题，点击即可获取AI专业回答
          </TourCard>
        )}
      >
        <div>
          <Chip label="BTC?" onClick={() => {}} />
        </div>
      </TourStep>
      <TourStep
        group={group}
        order={3}
        radius={20}
        card={(tour) => (
          <TourCard tour={tour} title="Everything in one place">
            From risk analysis to better strategies.
          </TourCard>
        )}
      >
        <IconButton icon={Sparkles} label="Assistant" className="self-end" onClick={() => {}} />
      </TourStep>
    </div>
  ),
};

export default preview;
