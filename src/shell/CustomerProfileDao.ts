import { showAlert } from '@/core/feedback'
import type { PasswordChange } from '@/core/password'
import { serviceClient } from '@/core/service'
import type { LoginService } from '@/signin/contract'

const { write } = serviceClient<LoginService>()

export async function ChangePassword(change: PasswordChange) {
  await write('Login/ChangePassword', change, {
    isOpenPath: true,
    onRefusal: ({ Data }) => showAlert(`Problem in updating Password. Error:${Data ?? ''}`),
  })
}
