/*
 * Sample of `GlowCard` with an `onClick`, as a tappable row: the text takes the free width, which
 * pushes the chevron to the end.
 */
import { ChevronRight } from 'lucide-react';
import { Icon } from '../Icon';
import type { Preview } from '../preview/Preview';
import { GlowCard } from './GlowCard';

const preview: Preview = {
  'as a button': (
    <GlowCard onClick={() => {}}>
      <span className="flex items-center font-medium">
        <span className="flex-1">红包记录</span>
        <Icon icon={ChevronRight} size={16} />
      </span>
    </GlowCard>
  ),
};

export default preview;
