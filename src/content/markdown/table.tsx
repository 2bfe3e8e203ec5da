import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { Tokens } from '#/core/text/markdown';
import { drawInline } from './inline';
import { drawEach, type Pen } from './pen';

/** The rows of a table, which scroll sideways inside their own box. */
export function drawTable({ raw, header, rows }: Tokens.Table, pen: Pen): ReactNode {
  const { styles, ink } = pen;
  return (
    <ScrollView
      key={raw}
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.tableArea}
    >
      <View style={styles.rows}>
        <View style={[styles.row, styles.headerRow]}>
          {drawCells(header, ({ tokens }) => (
            <Text style={styles.headerCell}>{drawInline(tokens, { ...pen, codeScale: 1 })}</Text>
          ))}
        </View>
        {drawEach(rows, (cells, row) => (
          <View style={[styles.row, row < rows.length - 1 && styles.rowLine]}>
            {drawCells(cells, ({ tokens }, column) => (
              <Text style={[styles.bodyCell, { color: ink }, column === 0 && styles.firstCell]}>
                {drawInline(tokens, pen)}
              </Text>
            ))}
          </View>
        ))}
      </View>
    </ScrollView>
  );

  function drawCells(cells: Tokens.TableCell[], draw: (cell: Tokens.TableCell, column: number) => ReactNode) {
    return drawEach(cells, (cell, column) => <View style={styles.cell}>{draw(cell, column)}</View>);
  }
}
