import '#/platform/testing/browserStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { plainText } from '#/forms/plainFields';
import { RequestError } from '#/services/transport/request';
import { StepView } from './StepPage';

test('whoever was slower sees what the record has become, and what he had written', async () => {
  let state = '待整改';
  const send = async () => {
    state = '待复查';
    throw new RequestError('单据已整改', { response: { status: 409 } as never, body: '{"message":"单据已整改"}' });
  };
  const navigation = { addListener: () => () => undefined, dispatch: () => undefined, isFocused: () => true };
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <StepView
        navigation={navigation as never}
        route={{ key: 'step', name: 'StepPage', params: {} }}
        load={async () => ({ state })}
        passedTo={(record) => (record.state === '待整改' ? undefined : record.state)}
        fields={() => [plainText('description', { title: '整改情况' })]}
        send={send}
        buttons={() => [{ text: '提交' }]}
      />
    </SafeAreaInsetsContext>,
  );
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  await fireEvent.press(screen.getByText('提交'));
  expect(await screen.findByText('该单据已更新为“待复查”，无需再提交')).toBeTruthy();
  expect(screen.getByText('已修补')).toBeTruthy();
});
