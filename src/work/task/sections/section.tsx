import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Label } from '#/ui/controls/text';

/** A part of the task's screen under its name. */
export function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View>
      <Label style={{ marginTop: 0 }}>{title}</Label>
      {children}
    </View>
  );
}
