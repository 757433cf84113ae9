/*
 * Edits the extra answers of an investor without keeping them: each change hands a complete new
 * investor to the parent, which passes it back as a prop. The only state here is which end of the
 * amount range is being chosen. One picker serves both ends, and the areas are chosen on a page of
 * their own, which answers through a callback.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text } from 'react-native';
import type { Navigation } from '../../../shell/navigation';
import { DateRangeCell } from '../../../ui/forms/DateRangeCell';
import { EditCell } from '../../../ui/forms/EditCell';
import { PickerModal } from '../../../ui/forms/PickerModal';
import { SelectorArrow } from '../../../ui/forms/SelectorArrow';
import { formStyles } from '../../formStyles';
import { type Investor, LARGEST, SMALLEST } from './proof';

/**
 * The keys are also the names of the two fields in Investor. The chosen key therefore selects the
 * picker's title and data as well as the field that is written.
 */
const pickers = {
  min: { title: '请选择最小投资额', data: SMALLEST },
  max: { title: '请选择最大投资额', data: LARGEST },
};

interface InvestorFieldsProps {
  investor: Investor;
  navigation: Navigation;
  /**
   * Receives the whole investor, not just the changed field, so each caller below spreads the old
   * one first.
   */
  onChange: (investor: Investor) => void;
}

/** The fields for investors: areas, amounts, and a WeChat id for the reviewer's call. */
export function InvestorFields({ investor, navigation, onChange }: InvestorFieldsProps) {
  // Undefined means that the picker is closed.
  const [choosing, setChoosing] = useState<keyof typeof pickers>();
  const { areas, min, max, wechat } = investor;

  function choose(end: keyof typeof pickers) {
    // A keyboard left open from the WeChat field would take up room that the picker needs.
    Keyboard.dismiss();
    setChoosing(end);
  }
  return (
    <>
      <Text style={[formStyles.hint, styles.why]}>
        *为保障身份的真实性，投资人认证需要通过语音审核，请留下您的微信号以便工作人员与您取得联系快速审核
      </Text>
      <EditCell
        title="关注领域"
        required
        isSelector
        selectorValue={areas.join('，')}
        config={{ placeholder: '最多选择3个' }}
        rightElement={<SelectorArrow />}
        onChange={() =>
          navigation.navigate('ChooseTag', {
            mode: 'verification',
            choosedTags: areas,
            // Replaces the areas as a whole, so the page has to return the kept ones as well as
            // the new ones.
            callBack: (chosen) => onChange({ ...investor, areas: chosen }),
          })
        }
      />
      <DateRangeCell
        title="单笔可投"
        startYear={min}
        endYear={max}
        leftHolder="最小投资"
        rightHolder="最大投资"
        onStart={() => choose('min')}
        onEnd={() => choose('max')}
      />
      <EditCell
        title="联系微信"
        required
        config={{ value: wechat, placeholder: '请填入微信号', maxLength: 30, autoCapitalize: 'none' }}
        onChange={(text) => onChange({ ...investor, wechat: text })}
      />
      <PickerModal
        visible={!!choosing}
        pickerTitle={choosing && pickers[choosing].title}
        pickerData={choosing && pickers[choosing].data}
        onConfirm={([value = '']) => {
          // With choosing at 'max', this overwrites max and leaves min as it was. The picker
          // answers with a list, of which the first value counts; an empty list clears the field.
          if (choosing) onChange({ ...investor, [choosing]: value });
          setChoosing(undefined);
        }}
        onCancel={() => setChoosing(undefined)}
      />
    </>
  );
}

const styles = StyleSheet.create({ why: { marginTop: 15, marginBottom: 5 } });
