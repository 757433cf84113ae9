import { fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { memoRow } from './memoRow';

const drawn: string[] = [];

const Row = memoRow(function Row({ name, onPress }: { name: string; onPress: () => void }) {
  drawn.push(name);
  return <Text onPress={onPress}>{name}</Text>;
});

test('a row is only rendered again for a new value, and a press calls the latest function', () => {
  const [first, second] = [jest.fn(), jest.fn()];
  const list = (names: string[], onPress: () => void) =>
    names.map((name, index) => <Row key={String(index)} name={name} onPress={() => onPress()} />);
  const { rerender } = render(list(['林知夏', '何景川'], first));
  rerender(list(['林知夏', '陈牧野'], second));
  expect(drawn).toEqual(['林知夏', '何景川', '陈牧野']);
  fireEvent.click(screen.getByText('林知夏'));
  expect([first, second].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
});
