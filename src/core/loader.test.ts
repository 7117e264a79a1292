import { expect, test } from 'vitest'
import { Handled } from './failures'
import { useLoader } from './loader'

const after = (delay: number, name: string) =>
  new Promise<string>((resolve) => setTimeout(resolve, delay, name))

test('a read that was overtaken or cleared shows nothing and stops its caller', async () => {
  const { data, load, clear } = useLoader(after)
  const first = load(20, 'first customer')
  await load(0, 'second customer')
  await expect(first).rejects.toThrow(Handled)
  expect(data.value).toBe('second customer')

  const third = load(0, 'third customer')
  clear()
  await expect(third).rejects.toThrow(Handled)
  expect(data.value).toBeUndefined()
})
