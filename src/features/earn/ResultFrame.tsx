/*
 * Lays out a result page: a title bar, a large icon with a short text, the caller's details and a
 * footer. It keeps no state and decides nothing about the result itself.
 */
import { CircleCheck, CircleX } from 'lucide-react';
import type { ReactNode } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

interface ResultFrameProps {
  readonly title: string;
  /**
   * Selects only the icon and its colour, so the caller has to pass a `text` that matches it.
   */
  readonly isSuccess: boolean;
  /** Short result, such as "Subscribed". */
  readonly text: string;
  readonly footer: ReactNode;
  readonly children: ReactNode;
}

/** Layout of the result pages of subscriptions and redemptions. */
export const ResultFrame = ({ title, isSuccess, text, footer, children }: ResultFrameProps) => (
  <PageFrame bar={<NavigationBar title={title} />} footer={footer}>
    <header className="flex flex-col items-center gap-3 py-8">
      <Icon
        icon={isSuccess ? CircleCheck : CircleX}
        size={72}
        className={isSuccess ? 'text-success' : 'text-danger'}
      />
      <p className="font-medium text-16">{text}</p>
    </header>
    {children}
  </PageFrame>
);
