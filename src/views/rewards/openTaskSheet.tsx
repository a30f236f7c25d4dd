import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TaskTabs } from './TaskTabs';

/**
 * Opens the tasks with rewards for futures trades. Must be called on the futures page: the button
 * of a task only closes the sheet.
 */
export const openTaskSheet = () =>
  openSheet<void>({
    title: l10nTranslate('growth_welfareCenterTask'),
    content: (close) => <TaskTabs onStart={() => close(undefined)} />,
  });
