/*
 * Feeds widths and an offset to the handlers of `useRowEnd` and watches for `scrollTo`.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import { useRowEnd } from './rowEnd';

function Row() {
  return <ScrollView horizontal testID="row" {...useRowEnd()} />;
}

test('a row that loses its last card goes back as far as the others reach, and stays when one comes', () => {
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo');
  render(<Row />);
  const row = screen.getByTestId('row');
  fireEvent(row, 'contentSizeChange', 850, 150);
  fireEvent.scroll(row, { nativeEvent: { contentOffset: { x: 458, y: 0 } } });
  // From 850 to 1130 the row grows, so it must stay put.
  fireEvent(row, 'contentSizeChange', 1130, 150);
  expect(scrollTo).not.toHaveBeenCalled();
  // 570 is less than 1130, so the last offset, 458, is asked for again, and the scroll view itself
  // stops at its end.
  fireEvent(row, 'contentSizeChange', 570, 150);
  expect(scrollTo).toHaveBeenCalledWith({ x: 458, animated: false });
});
