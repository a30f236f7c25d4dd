import type { ReactNode } from 'react';

interface SettingsGroupProps {
  title?: string;
  /** `ListRow`s and `SwitchRow`s. */
  children: ReactNode;
  /** Explanation below the rows. */
  note?: ReactNode;
}

/** Card with a group of settings. A settings page is a list of such groups. */
export const SettingsGroup = ({ title, children, note }: SettingsGroupProps) => (
  <section className="my-4">
    {title && <h2 className="mb-2 text-12 text-secondary">{title}</h2>}
    <div className="divide-y overflow-clip rounded-xl bg-surface">{children}</div>
    {note && <p className="mt-2 text-12 text-tertiary">{note}</p>}
  </section>
);
