/*
 * Lays out a table as rows of separate cells and lines up its columns by measuring them. Each cell
 * reports its width after layout, the widest one per column is kept in state, and the next render
 * gives that width to the whole column as its minimum. Header and body cells share this path and
 * differ just in how they draw their text.
 */
import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import type { Tokens } from '#/core/text/markdown';
import { Sideways } from '#/ui/sideways';
import { drawInline } from './inline';
import { drawEach, type Pen } from './pen';

/** The rows of a table, which scroll sideways inside their own box. */
export function Table({ table: { header, rows }, pen }: { table: Tokens.Table; pen: Pen }) {
  const { styles, ink } = pen;
  /** The width of each column's widest cell. The column's other cells follow, which makes no row higher. */
  const [widths, setWidths] = useState<readonly number[]>(() => header.map(() => 0));

  // Widths only grow. With [0, 120] held, a cell of 150 in column 1 gives [0, 150]; when it
  // reports 150 again the same array comes back, so React has no new state to draw and the
  // measuring settles.
  const widen = (column: number, width: number) =>
    setWidths((now) =>
      width > (now[column] ?? 0) ? now.map((held, index) => (index === column ? width : held)) : now,
    );
  // A width of 0 means not measured yet, and leaves the cell style's own minimum in force.
  const drawCells = (
    cells: Tokens.TableCell[],
    draw: (cell: Tokens.TableCell, column: number) => ReactNode,
  ) =>
    drawEach(cells, (cell, column) => (
      <View
        onLayout={({ nativeEvent }) => widen(column, nativeEvent.layout.width)}
        style={[styles.cell, widths[column] ? { minWidth: widths[column] } : undefined]}
      >
        {draw(cell, column)}
      </View>
    ));

  return (
    <Sideways>
      <View style={styles.rows}>
        <View style={[styles.row, styles.headerRow]}>
          {drawCells(header, ({ tokens }) => (
            <Text {...pen.held} style={styles.headerCell}>
              {drawInline(tokens, { ...pen, codeScale: 1 })}
            </Text>
          ))}
        </View>
        {drawEach(rows, (cells, row) => (
          <View style={[styles.row, row < rows.length - 1 && styles.rowLine]}>
            {drawCells(cells, ({ tokens }, column) => (
              <Text {...pen.held} style={[styles.bodyCell, { color: ink }, column === 0 && styles.firstCell]}>
                {drawInline(tokens, pen)}
              </Text>
            ))}
          </View>
        ))}
      </View>
    </Sideways>
  );
}
