import type { ReactNode } from 'react';

interface SettingsListProps {
  title?: string;
  /** `ListRow`s and `SwitchRow`s. */
  children: ReactNode;
  /** What these settings do, below them. */
  note?: ReactNode;
}

/** One group of a settings page: a card of rows. The page is just a list of such groups. */
export const SettingsList = ({ title, children, note }: SettingsListProps) => (
  <section className="my-4">
    {title && <h2 className="mb-2 text-12 text-secondary">{title}</h2>}
    <div className="divide-y overflow-clip rounded-xl bg-surface">{children}</div>
    {note && <p className="mt-2 text-12 text-tertiary">{note}</p>}
  </section>
);
