import { type ReactNode, useState } from 'react';
import { Choices, isPicked, type Picked, type PickOption } from './choices';
import { Button } from './controls/button';
import { PickSheet } from './pickSheet';

interface PickFieldProps {
  /** Of the sheet with many choices. */
  title: string;
  /** What its button says while nothing is picked. */
  otherwise: string;
  value: Picked;
  options: readonly PickOption[];
  onPick: (value: string) => void;
  /** Stands in place of the plain choices where there are few. */
  children?: ReactNode;
}

/** With more than these, the rest of the form would be out of sight. */
const FEW = 12;

/** A field of a form with choices: a few stand right there, more open in a sheet of their own. */
export function PickField({ title, otherwise, value, options, onPick, children }: PickFieldProps) {
  const [picking, setPicking] = useState(false);
  if (options.length <= FEW) {
    return children ?? <Choices value={value} options={options} onPick={onPick} />;
  }
  const picked = options.filter((option) => isPicked(value, option.value));
  return (
    <>
      <Button variant="secondary" iconRight="chevron-down" onPress={() => setPicking(true)}>
        {picked.map(({ label }) => label).join(', ') || otherwise}
      </Button>
      {picking && (
        <PickSheet
          title={title}
          value={value}
          options={options}
          onPick={onPick}
          onClose={() => setPicking(false)}
        />
      )}
    </>
  );
}
