/*
 * Lists rows of which at most one is open, because the parent stores a single open name instead of
 * a flag for each row. The action removes the row's name from the list.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { Card } from '../Card/Card';
import type { Preview } from '../preview/Preview';
import { SwipeActionRow } from './SwipeActionRow';

function Accounts() {
  const [names, setNames] = useState(['Alice', 'Bob', 'Carol']);
  // The second row starts open. Opening another row replaces the name and so closes this one.
  const [open, setOpen] = useState<string | null>('Bob');
  return (
    <div className="space-y-3">
      {names.map((name) => (
        <SwipeActionRow
          key={name}
          icon={Trash2}
          label="Delete"
          open={open === name}
          onOpenChange={(opens) => setOpen(opens ? name : null)}
          onAction={() => setNames(names.filter((other) => other !== name))}
        >
          <Card onClick={() => {}}>{name}</Card>
        </SwipeActionRow>
      ))}
    </div>
  );
}

const preview: Preview = { 'one open at a time': Accounts };

export default preview;
