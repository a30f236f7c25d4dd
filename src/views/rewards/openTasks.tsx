import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TaskTabs } from './TaskTabs';

/** What there is to earn with futures trades. It stands over the page where they are made. */
export const openTasks = () =>
  openSheet<void>({
    title: l10nTranslate('growth_welfareCenterTask'),
    content: (close) => <TaskTabs onStart={() => close(undefined)} />,
  });
