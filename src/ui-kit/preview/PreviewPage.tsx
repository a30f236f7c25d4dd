import type { ComponentType } from 'react';
import type { Preview } from './Preview';

const files = import.meta.glob<{ default: Preview }>('../**/*.preview.tsx', { eager: true });

const parts = Object.entries(files)
  .map(([path, file]) => ({
    name: path.replace(/^.*\/|\.preview\.tsx$/g, ''),
    variants: Object.entries(file.default),
  }))
  .sort((a, b) => a.name.localeCompare(b.name));

/**
 * `?part=Button` shows a single component, `?part=all` all of them. Without `part`, the page lists
 * their names.
 */
export function PreviewPage({ part }: { part: string | null }) {
  if (!part) return <PartList />;
  const displayedParts = parts.filter(({ name }) => name === part || part === 'all');
  return (
    <main className="mx-auto max-w-120 space-y-8 p-4 pb-20">
      {displayedParts.map(({ name, variants }) => (
        <section key={name}>
          <h1 className="mb-3 font-bold text-20">{name}</h1>
          {variants.map(([label, content]) => {
            const Content = typeof content === 'function' ? (content as ComponentType) : null;
            return (
              <div key={label} className="mb-5">
                <h2 className="mb-2 text-12 text-tertiary">{label}</h2>
                {Content ? <Content /> : (content as Exclude<typeof content, () => unknown>)}
              </div>
            );
          })}
        </section>
      ))}
    </main>
  );
}

function PartList() {
  return (
    <nav className="mx-auto max-w-120 p-4">
      <h1 className="mb-3 font-bold text-20">UI kit</h1>
      {['all', ...parts.map(({ name }) => name)].map((name) => (
        <a key={name} className="block border-line border-b py-3" href={`?part=${name}`}>
          {name}
        </a>
      ))}
    </nav>
  );
}
