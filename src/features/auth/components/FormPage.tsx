import type { ReactNode } from 'react';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

interface FormPageProps {
  readonly bar?: ReactNode;
  readonly footer?: ReactNode;
  readonly children: ReactNode;
}

const COLUMN = 'mx-auto max-w-110';

/** The frame of the sign-in pages: on a wide screen a form stays as narrow as on a phone. */
export const FormPage = ({ bar = <NavigationBar />, footer, children }: FormPageProps) => (
  <PageFrame bar={bar} footer={footer && <div className={COLUMN}>{footer}</div>}>
    <div className={COLUMN}>{children}</div>
  </PageFrame>
);
